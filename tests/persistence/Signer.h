#pragma once

#include <string>
#include <string_view>

namespace game
{
// Signs documents as the maker's data server does, with a key of its own.
class Signer
{
public:
    Signer();
    ~Signer();
    Signer(const Signer&) = delete;

    // As the settings take it.
    std::string PublicKey() const;
    // The document, a zero byte, and the signature.
    std::string Sign(std::string_view document) const;

private:
    void* m_Key;
};
}

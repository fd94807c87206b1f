#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

namespace engine
{
// PNG data, read in two steps. Damage throws a PictureError.
class Png
{
public:
    // No graphics card takes more, and a few bytes can claim any size.
    static constexpr int LARGEST = 8192;

    // Reads the size only. The data must live as long as this does.
    explicit Png(std::string_view data);
    ~Png();

    static bool Is(std::string_view data) { return data.starts_with("\x89PNG"); }
    int Width() const;
    int Height() const;

    enum class eOrder
    {
        FROM_TOP,
        FROM_BELOW,
    };
    // Four bytes for each pixel. Once only.
    void Decode(void* pixels, eOrder order);

private:
    struct sReader;
    std::unique_ptr<sReader> m_Reader;
};
}

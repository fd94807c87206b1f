#pragma once

#include "ui/widgets/text/BoundedText.h"

namespace game
{
// A caption in the language of the player.
class LocalizedText : public BoundedText
{
    ENGINE_CLASS(LocalizedText, BoundedText)

public:
    virtual void SetKey(const std::string& key);
    virtual void RefreshText();
    // From the next refresh on.
    void SetDefaultText(std::string text) { m_DefaultText = std::move(text); }

protected:
    void OnStart() override;

private:
    std::string m_LocalizedKey;
    // For a key that no table has.
    std::string m_DefaultText;
    bool m_RefreshTextOnStart = true;
};
}

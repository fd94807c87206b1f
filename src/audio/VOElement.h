#pragma once

#include "audio/ManagedVoiceover.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"

namespace game
{
// A row of a list of all spoken lines: says its line when it is pressed, and has a mark once the game itself has said it.
class VOElement : public Component
{
    ENGINE_CLASS(VOElement, Component)

public:
    void Setup(Ref<VoiceoverResource> resource, bool hasPlayed);
    void SetChecked(bool isChecked);
    void OnButtonPress();
    // In which it says its line from now on.
    void LanguageChanged(const std::string& newLanguage) { m_LanguageOverride = newLanguage; }

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    bool IsSaidBy(const ManagedVoiceover& voiceover) const;
    void OnVOPlayed(const ManagedVoiceover& voiceover);
    void OnVOEnded(const ManagedVoiceover& voiceover);

    Ref<Text> m_Text;
    // Shows how much of the line was heard.
    Ref<Image> m_FillImage;
    Ref<Text> m_Checkmark;

    Ref<VoiceoverResource> m_VOResource;
    std::string m_LanguageOverride;
    bool m_IsPlaying = false;
    // What is said now was asked for here.
    bool m_InitiatedPlay = false;
};
}

#pragma once

#include "settings/gates/questions/PictureChallenge.h"

namespace game
{
class ExitGateShirtGraphic;

// A shirt with something printed on it, such as a star.
class ExitGateChallenge : public PictureChallenge
{
public:
    enum class eChallengeGraphic
    {
        APPLE,
        CLOUD,
        FLOWER,
        HEART,
        HOUSE,
        LEAF,
        AIRPLANE,
        STAR,
        SUN,
    };

    // The prints by their names, in any letters.
    ExitGateChallenge(Ref<AgeGateViewUI> ui, const std::vector<std::string>& prints);

    void Reset() override;
    eResponse Attempt(const std::string& value) override;

protected:
    // For kinds that arrange the card themselves.
    ExitGateChallenge(Ref<AgeGateViewUI> ui, const std::vector<std::string>& prints, std::string_view gateType);

    bool IsValidResponse(const std::string& value) override;
    virtual void SetLocalizedChallengeGraphicQuestion(const std::string& print);

private:
    void Show(Ref<PUIButton> button, eChallengeGraphic print);
    void TellArrangement() const;

    std::vector<eChallengeGraphic> m_Prints;
    std::vector<Ref<ExitGateShirtGraphic>> m_ChallengeGraphics;
    // Their names, with commas between them.
    std::string m_ImagesShown;
};
}

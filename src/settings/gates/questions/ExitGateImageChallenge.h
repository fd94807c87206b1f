#pragma once

#include "settings/gates/questions/ExitGateChallenge.h"

namespace game
{
// The way out to another game: its picture and its name stand above the shirts.
class ExitGateImageChallenge : public ExitGateChallenge
{
public:
    ExitGateImageChallenge(Ref<AgeGateViewUI> ui, const std::vector<std::string>& prints, const Parameters& challengeParameters);

protected:
    void SetLocalizedChallengeGraphicQuestion(const std::string& print) override;

private:
    std::string m_AppName;
    // What the tap is for.
    std::string m_TapAction;
};
}

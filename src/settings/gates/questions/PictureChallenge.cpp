#include "settings/gates/questions/PictureChallenge.h"

#include "engine/base/Random.h"
#include "settings/gates/AgeGateViewUI.h"

namespace game
{
namespace
{
PerRun<int> s_LastPlace([] { return -1; });
}

AgeGateChallenge::eResponse PictureChallenge::Attempt(const std::string& value)
{
    return m_Answer.empty() || value.empty() ? eResponse::NONE : AgeGateChallenge::Attempt(value);
}

void PictureChallenge::SetupButtons()
{
    m_Buttons.clear();
    for (const Ref<PUIButton>& button : m_UI->Keypad()->Buttons())
        if (button && button->Owner()->IsActive())
            m_Buttons.push_back(button);
}

int PictureChallenge::FindPlaceOfAnswer() const
{
    const int count = int(m_Buttons.size());
    const bool isLastThere = *s_LastPlace >= 0 && *s_LastPlace < count && count > 1;
    int place = GlobalRandom().Int(0, count - isLastThere);
    if (isLastThere && place >= *s_LastPlace)
        ++place;
    return *s_LastPlace = place;
}
}

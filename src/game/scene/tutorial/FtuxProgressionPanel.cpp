/*
 * Shows how far a step has come, with check marks that start hidden, pop up one by one with a
 * sound and a cheer, and are hidden again by ResetProgress.
 */
#include "game/scene/tutorial/FtuxProgressionPanel.h"

#include "audio/AudioManager.h"
#include "audio/PlaySound.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/VOController.h"
#include "ui/widgets/buttons/UIPanel.h"

namespace game
{
ENGINE_FIELDS(FtuxProgressionPanel, m_Panel, m_CheckMarks)

void FtuxProgressionPanel::OnCreate()
{
    ResetProgress();
    for (const char* name : {"QVBX_UI_Checkmark_1", "QVBX_UI_Checkmark_2", "QVBX_UI_Checkmark_3"})
        m_CheckMarkClips.push_back(AudioManager::GetSFXClip(name));
}

void FtuxProgressionPanel::ShowPanel() { m_Panel->Show(); }
void FtuxProgressionPanel::HidePanel() { m_Panel->Hide(); }

void FtuxProgressionPanel::TurnOnCheckMark(int index)
{
    // An index past the last mark is ignored: with three marks, 3 does nothing.
    if (index >= int(m_CheckMarks.size()))
        return;
    const Ref<SceneObject> mark = m_CheckMarks[std::size_t(index)];
    // A motion still running on this mark would pull at the scale that is set below.
    Tweens::Kill(mark);
    mark->SetActive(true);
    mark->SetLocalScale({});
    Sequence().Append(ScaleTo(mark, 1, 0.25f)).Append(PunchScale(mark, {0.2f, 0.2f, 0}, 0.5f, 3, 0.5f));
    VOController::PlayCheerVo(true);
    // Checked apart from the marks, as there are three clips however many marks the panel has.
    if (index < int(m_CheckMarkClips.size()))
        PlaySound(m_CheckMarkClips[std::size_t(index)]);
}

void FtuxProgressionPanel::ResetProgress()
{
    for (const Ref<SceneObject>& mark : m_CheckMarks)
        mark->SetActive(false);
}
}

/*
 * Declares the steps that make the child tap a new tab. The base class holds the whole course from
 * the first call to the tap; the variants answer which step and tray they stand for and, where
 * needed, that the tap leaves the tray alone. The track variant also puts a gear before the tab.
 */
#pragma once

#include "game/scene/tutorial/BaseBuilderModeFtuxBehaviour.h"

namespace game
{
// A new tab comes, and calls until the child taps it.
class BaseTapTrayFtuxBehaviour : public BaseBuilderModeFtuxBehaviour
{
    ENGINE_CLASS(BaseTapTrayFtuxBehaviour, BaseBuilderModeFtuxBehaviour)

public:
    void Initialize() override;
    void OnNotify(Ref<ISubject> subject, const Value& arguments) override;

protected:
    void EndFtuxBehaviour() override;
    // NONE has no lines to speak, so a step that is to run has to override this.
    virtual eGridObjectType TrayToUnlock() const { return eGridObjectType::NONE; }
    // Whether the tap itself changes the tray, or the next step does.
    virtual bool ChangesTrayOnTap() const { return true; }
    // Also called by TapTrackTrayFtuxBehaviour, once its gear has had its line.
    void UnlockTray();

private:
    // Seconds between two calls; every third comes with a voice.
    static constexpr float TAP_HINT_WAIT_DURATION = 5;
    static constexpr int VO_HINT_THRESHOLD = 3;

    void OnTapHintTimerDone();
    void OnNewTrayTapped();
    void ShowOnlyNewTab() const;

    // Calls since a voice was last due; UnlockTray sets it to the threshold.
    int m_HintCounter = 0;
};

class TapTrackTrayFtuxBehaviour : public BaseTapTrayFtuxBehaviour
{
    ENGINE_CLASS(TapTrackTrayFtuxBehaviour, BaseTapTrayFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::TAP_TRACKS_TRAY; }
    void Initialize() override;

protected:
    eGridObjectType TrayToUnlock() const override { return eGridObjectType::TRACK; }
    // The tap is noticed but changes nothing in the tray: the track step switches to it after its
    // see-through track is laid.
    bool ChangesTrayOnTap() const override { return false; }

private:
    void SpawnFirstGear();
};

class TapStuntsTrayFtuxBehaviour : public BaseTapTrayFtuxBehaviour
{
    ENGINE_CLASS(TapStuntsTrayFtuxBehaviour, BaseTapTrayFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::TAP_STUNTS_TRAY; }

protected:
    eGridObjectType TrayToUnlock() const override { return eGridObjectType::STUNT; }
};

class TapDecorationTrayFtuxBehaviour : public BaseTapTrayFtuxBehaviour
{
    ENGINE_CLASS(TapDecorationTrayFtuxBehaviour, BaseTapTrayFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::TAP_DECORATION_TRAY; }

protected:
    eGridObjectType TrayToUnlock() const override { return eGridObjectType::TOY; }
    // As with track, the tap ends the step without changing the tray.
    bool ChangesTrayOnTap() const override { return false; }
};

class TapTerrainsTray : public BaseTapTrayFtuxBehaviour
{
    ENGINE_CLASS(TapTerrainsTray, BaseTapTrayFtuxBehaviour)

public:
    eBuilderModeFTUXType FtuxType() const override { return eBuilderModeFTUXType::TAP_TERRAIN_TRAY; }

protected:
    eGridObjectType TrayToUnlock() const override { return eGridObjectType::TERRAIN; }
};
}

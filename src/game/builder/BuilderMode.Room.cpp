// The table and the room around a layout.

#include "game/builder/BuilderMode.h"

#include "core/extensions/SceneObjectExtensions.h"
#include "game/builder/camera/BuilderCamera.h"
#include "game/builder/effects/ColorRampBlendHandler.h"
#include "game/builder/set/BuilderModeThemeHandler.h"
#include "game/builder/set/RoomEnvironmentHandler.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/board/Grid.h"

namespace game
{
namespace
{
// While the layout is shown, its surface lies over the light of the table.
constexpr Vector3 SHOWCASE_SURFACE_OFFSET{0, 0.0025f, 0};

template <class T>
Ref<T> MakeIn(const char* path, Ref<SceneObject> container)
{
    // A missing template is logged and gives an empty reference, so callers have to check what
    // they get.
    const Ref<T> original = Load<T>(path);
    if (!original)
    {
        LogError("The layout stands in no room, since there is no \"" + std::string(path) + "\"");
        return {};
    }
    return Instantiate(original, container);
}
}

// A layout from another screen brings its own size along. Surface, rim and table are made for each, and stand around its middle.
void BuilderMode::FitBoard()
{
    const bool isForTablet = m_Grid->GridSizeParameters().IsForTablet();
    // The template follows the size of the loaded board, not the device in hand, so a tablet
    // layout opened on a phone gets the tablet's table and rim. It is only read from here and not
    // put into the world.
    const Ref<BuilderMode> made = Load<BuilderMode>(isForTablet ? IPAD_BUILDER_MODE_PATH : IPHONE_BUILDER_MODE_PATH);
    const Ref<SceneObject> middle = m_Grid->GridVisual()->Owner()->Parent(), itsMiddle = made->m_Grid->GridVisual()->Owner()->Parent();
    middle->SetLocalPosition(itsMiddle->LocalPosition());
    for (const char* const part : {"Surface", "Tray"})
        middle->Child(part)->Get<MeshRenderer>()->SetSharedMesh(itsMiddle->Child(part)->Get<MeshRenderer>()->SharedMesh());
    m_TableContainer->SetLocalScale(made->m_TableContainer->LocalScale());
    if (m_BuilderCamera)
        m_BuilderCamera->FitToBoard();
}

// Can be called at each opening: it makes only what is still missing, so a table or room made
// earlier or handed over by the setters is kept.
void BuilderMode::VerifyRoomEnvironmentSetup()
{
    if (!m_NeedRoomEnvironment)
        return;
    const bool isBlueprint = IsBlueprint();
    if (!m_TableTransform)
    {
        m_TableTransform =
            MakeIn<SceneObject>(GameConstants::TABLE_TEMPLATE_LOAD_PATH, isBlueprint ? m_BlueprintTableContainer : m_TableContainer);
        if (m_TableTransform)
        {
            // The table's own local values are reset, so that the container alone decides where it
            // stands and how large it is.
            ResetLocalValues(m_TableTransform);
            m_BuilderModeThemehandler->SetCarpetColorRampBlendHandler(m_TableTransform->Get<ColorRampBlendHandler>());
        }
    }
    if (!m_RoomEnvironmentHandler)
    {
        m_RoomEnvironmentHandler =
            MakeIn<RoomEnvironmentHandler>(GameConstants::ROOM_BACKGROUND_TEMPLATE_LOAD_PATH,
                                           isBlueprint ? m_BlueprintRoomBackgroundContainer : m_RoomBackgroundContainer);
        if (m_RoomEnvironmentHandler)
            ResetLocalValues(m_RoomEnvironmentHandler->Owner());
    }
}

void BuilderMode::SetRoomEnvironmentVisuals(bool setVisible)
{
    if (m_TableTransform)
        m_TableTransform->SetActive(setVisible);
    if (m_RoomEnvironmentHandler)
        m_RoomEnvironmentHandler->Owner()->SetActive(setVisible);
}

void BuilderMode::ShowBoard(bool isShown) const
{
    const Ref<Renderer> surface = m_Grid->GridVisual();
    // Only the renderer is switched off, so the surface's object stays active, whereas the rim is
    // switched off as a whole object and may be missing.
    surface->SetEnabled(isShown);
    if (const Ref<SceneObject> rim = surface->Owner()->Parent()->Child("Tray"))
        rim->SetActive(isShown);
}

void BuilderMode::UpdateRoomEnvironmentBasedOnMode(eGameMode gameMode)
{
    const bool isShowcase = gameMode == eGameMode::SHOW_CASE_MODE;
    const bool isInPayoff = isShowcase && IsBlueprint() && PlayState::Now().m_IsBlueprintCelebrated;
    // Around a ride the sea comes first, and covers it.
    if (gameMode != eGameMode::NAVIGATION_MODE)
        SetRoomEnvironmentVisuals(gameMode != eGameMode::AR_MODE && !isInPayoff);
    // Set from the position remembered in Initialize, not from the present one, so repeated
    // switches don't add up: the showcase lies 0.0025 higher each time, and any other mode puts
    // the surface back.
    m_Grid->GridVisual()->Owner()->SetLocalPosition(m_InitialGridVisualLocalPosition + (isShowcase ? SHOWCASE_SURFACE_OFFSET : Vector3()));
}

void BuilderMode::HideCoveredRoom()
{
    // The mode is asked again, since the child may have left navigation before its transition
    // reported the end.
    if (PlayState::Now().m_Mode == eGameMode::NAVIGATION_MODE)
        SetRoomEnvironmentVisuals(false);
}

void BuilderMode::ActivateBuildMode(bool isActive)
{
    m_IsBuildModeActive = isActive;
    // Brings back the decorations that PrepareForTransitionToMainMenu hides, whatever isActive
    // says.
    if (m_RoomEnvironmentHandler)
        m_RoomEnvironmentHandler->SetDecorationVisibility(true);
}
}

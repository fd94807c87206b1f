#include "game/grid/pieces/ToyGridObject.h"

#include "app/loading/AutoLoader.h"
#include "core/extensions/ListExtensions.h"
#include "core/notifications/Notification.h"
#include "core/time/StoppableRoutine.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tween/Motions.h"
#include "game/grid/board/Board.h"
#include "game/grid/board/GridHandler.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GhostLooks.h"
#include "telemetry/InGameTelemetry.h"

namespace game
{
ENGINE_FIELDS(ToyGridObject, m_VisualsLoaders)

void ToyGridObject::OnCreate()
{
    Super::OnCreate();
    if (m_VisualsLoaders.empty())
        FindAndAssignAutoLoader();
    for (const Ref<AutoLoader>& loader : m_VisualsLoaders)
        if (loader)
            loader->RegisterObserver(this);
}

void ToyGridObject::FindAndAssignAutoLoader() { m_VisualsLoaders = Owner()->GetAllBelow<AutoLoader>(true); }

void ToyGridObject::OnDestroy()
{
    if (const Ref<Board> board = BoardOrCurrent())
        board->RemoveFreeGridObjectFromList(this);
    Super::OnDestroy();
    m_LoadedVisuals.clear();
}

// Looks

void ToyGridObject::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    const auto news = arguments.Get<sNotification>();
    if (!news || news->Key != AutoLoader::AUTO_LOAD_COMPLETE_KEY || !Cast<AutoLoader>(subject))
        return;
    AddIfNewAndValid(m_LoadedVisuals, news->Get<Ref<SceneObject>>(0).value_or(nullptr));
    for (const Ref<Renderer>& renderer : Owner()->GetAllBelow<Renderer>(true))
    {
        if (m_BaseMaterials.contains(renderer) || Cast<ParticleSystem>(renderer))
            continue;
        m_AllRenderers.push_back(renderer);
        for (std::size_t i = 0; i < renderer->MaterialCount(); ++i)
            m_BaseMaterials[renderer].push_back(renderer->SharedMaterial(i));
    }
}

void ToyGridObject::SetToGhostState()
{
    Super::SetToGhostState();
    if (AreVisualsLoaded())
        SetGhostStateVisuals();
    else
        Start(WaitForVisualsAndSetToGhostMode());
}

Routine ToyGridObject::WaitForVisualsAndSetToGhostMode()
{
    while (!AreVisualsLoaded())
        co_yield WaitIfPaused(true);
    SetGhostStateVisuals();
}

void ToyGridObject::RemoveGhostState()
{
    Super::RemoveGhostState();
    SetGhostStateVisuals();
}

void ToyGridObject::SetGhostHighlight(bool highlighted)
{
    if (m_InGhostState)
        ShowGhostMaterial(highlighted);
}

void ToyGridObject::SetGhostStateVisuals()
{
    if (m_InGhostState)
        return ShowGhostMaterial(false);
    for (const Ref<Renderer>& renderer : m_AllRenderers)
        for (std::size_t i = 0; renderer && i < m_BaseMaterials[renderer].size(); ++i)
            renderer->SetSharedMaterial(m_BaseMaterials[renderer][i], i);
}

void ToyGridObject::ShowGhostMaterial(bool isHighlighted)
{
    const Ref<GhostLooks> looks = GhostLooks::Current();
    const Held<Material> material = looks ? looks->Solid(isHighlighted) : Held<Material>();
    for (const Ref<Renderer>& renderer : m_AllRenderers)
        for (std::size_t i = 0; material && renderer && i < renderer->MaterialCount(); ++i)
            renderer->SetSharedMaterial(material, i);
}

// Tapped

void ToyGridObject::OnGridObjectClicked()
{
    if (!m_Turn.IsOver() || m_InGhostState)
        return;
    InGameTelemetry::OnPieceRotated();
    m_Turn = TurnWorldBy(Owner(), {0, 45, 0}, ROTATION_TIME).Ease(eEase::LINEAR);
    Super::OnGridObjectClicked();
}

// Pushed

void ToyGridObject::OnFrame()
{
    Super::OnFrame();
    const Ref<RigidBody> body = Get<RigidBody>();
    if (!body || body->IsKinematic() || !GetGridHandler())
        return;
    const Ref<Tile> tile = GetGridHandler()->GetTileFromWorldPosition(Owner()->Position());
    if (!tile || !tile->SnappedObject())
        return StartDeletionProcess(false, false);
    // From now on it falls with what it has come to stand on.
    if (tile == m_AssociatedTile)
        return;
    if (m_AssociatedTile)
        m_AssociatedTile->RemoveFromAssociatedObjects(this);
    tile->AddToAssociatedObjects(this);
    m_AssociatedTile = tile;
}
}

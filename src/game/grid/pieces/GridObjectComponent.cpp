/*
 * Remembers how the renderers of a visible part look by themselves, and swaps those looks for
 * ghost, red or tinted ones and back. When the loader reports, the renderers are collected, their
 * materials and layers recorded, and the object is told. All changes of looks run over
 * m_AllRenderers, and the way back leads through m_MaterialDatas, so recording has to happen while
 * the original materials are showing. Ghost mode may be asked for earlier; a routine then waits
 * for the visible part.
 */
#include "game/grid/pieces/GridObjectComponent.h"

#include "core/notifications/Notification.h"
#include "core/time/PauseManager.h"
#include "core/time/StoppableRoutine.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Layers.h"
#include "game/catalogue/GameEnums.h"
#include "game/grid/pieces/GhostLooks.h"
#include "game/grid/pieces/GridObjectHighlightManager.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(GridObjectComponent, m_AutoLoader, m_AssociatedGridObject)

void GridObjectComponent::OnCreate()
{
    // Without a loader there is nothing to wait for, and HasVisuals stays false.
    if (!m_AutoLoader)
        return;
    m_AutoLoader->RegisterObserver(this);
    // In a copy of an object that was there already, the visible part has come along.
    if (!m_AutoLoader->IsEnabled() && m_AutoLoader->Owner()->ChildCount() > 0)
    {
        // OnAutoLoaderCompletion switches the loader off, so a disabled loader with a child means
        // that loading is over. No more news will come from it, and the ghost routine would wait
        // in vain without this flag.
        m_CanTurnGhost = true;
        SaveComponentMaterials();
    }
}

void GridObjectComponent::OnDestroy()
{
    m_AllRenderers.clear();
    m_MaterialDatas.clear();
    Super::OnDestroy();
}

// Its visible part

bool GridObjectComponent::HasVisuals() const { return bool(m_AutoLoader); }

std::vector<Ref<SceneObject>> GridObjectComponent::VisibleParts() const { return {m_AutoLoader ? m_AutoLoader->Owner() : Owner()}; }

void GridObjectComponent::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    const auto news = arguments.Get<sNotification>();
    // Only the component's own loader counts; news from any other subject is passed over.
    if (!news || news->Key != AutoLoader::AUTO_LOAD_COMPLETE_KEY || !m_AutoLoader || Cast<AutoLoader>(subject) != m_AutoLoader)
        return;
    m_AutoLoadedVisuals = news->Get<Ref<SceneObject>>(0).value_or(nullptr);
    OnAutoLoaderCompletion();
    // Sent last, so that whoever hears it finds the renderers and materials already recorded.
    NotifyObservers(sNotification(VISUAL_LOADED, Ref(this)));
}

void GridObjectComponent::OnAutoLoaderCompletion()
{
    if (m_AutoLoader)
        m_AutoLoader->SetEnabled(false);
    m_CanTurnGhost = true;
    CollectRenderers();
    // Two components can share a visible part. What the first has coloured is not how it looks.
    const Ref<BoardPiece> piece = m_AssociatedGridObject;
    // Both are noted before anything changes, since they decide what is put back afterwards.
    // Without a piece both are false and the materials are recorded as they are.
    const bool isRed = piece && piece->IsInRedMaterial(), isHighlighted = piece && piece->IsOnHighlightLayer();
    if (isRed)
        piece->SetToBaseMaterial();
    if (isHighlighted)
        piece->SetHighLightLayerStatus(false);
    // Has to lie between taking the colours off and putting them back. If red were recorded here,
    // it would count as the original for good, because RecordMaterials doesn't replace an existing
    // entry.
    RecordMaterials();
    if (isRed)
        piece->SetToRedMaterial();
    if (isHighlighted)
        piece->SetHighLightLayerStatus(true);
}

void GridObjectComponent::SaveComponentMaterials()
{
    // A copy gets no completion news that would name its visible part, so the first child under
    // the loader is taken for it.
    if (!m_AutoLoadedVisuals && m_AutoLoader && m_AutoLoader->Owner()->ChildCount() > 0)
        m_AutoLoadedVisuals = m_AutoLoader->Owner()->Child(0);
    CollectRenderers();
    RecordMaterials();
}

void GridObjectComponent::GetAllChildRenderers() { SaveComponentMaterials(); }

// Particles keep their looks.
void GridObjectComponent::CollectRenderers()
{
    if (!m_AutoLoadedVisuals)
        return;
    // With a loader the search starts at its owner, so it also finds renderers that hang beside
    // the loaded object.
    m_AllRenderers = (m_AutoLoader ? m_AutoLoader->Owner() : m_AutoLoadedVisuals)->GetAllBelow<Renderer>(true);
    std::erase_if(m_AllRenderers, [](const Ref<Renderer>& renderer) { return bool(Cast<ParticleSystem>(renderer)); });
}

void GridObjectComponent::RecordMaterials()
{
    for (const Ref<Renderer>& renderer : m_AllRenderers)
    {
        // The first record of a renderer stands. That makes it harmless to call this again while a
        // ghost or red material is showing; only new renderers are added.
        if (!renderer || m_MaterialDatas.contains(renderer))
            continue;
        MaterialData& data = m_MaterialDatas[renderer];
        data.m_Layer = renderer->Owner()->Layer();
        // Empty slots are recorded too, so that index i in the list stays slot i on the renderer.
        for (std::size_t i = 0; i < renderer->MaterialCount(); ++i)
            data.m_OriginalMaterials.push_back(renderer->SharedMaterial(i));
    }
}

void GridObjectComponent::ShowMaterial(Renderer& renderer, Ref<Material> material)
{
    // The same material goes into every slot: a renderer with three gets it three times. A null
    // material ends the loop before the first step and leaves the looks as they were.
    for (std::size_t i = 0; material && i < renderer.MaterialCount(); ++i)
        renderer.SetSharedMaterial(material, i);
}

void GridObjectComponent::ShowMaterials(Renderer& renderer, const std::vector<Held<Material>>& materials)
{
    for (std::size_t i = 0; i < materials.size(); ++i)
        renderer.SetSharedMaterial(materials[i], i);
}

void GridObjectComponent::ShowOriginalMaterials()
{
    for (const Ref<Renderer>& renderer : m_AllRenderers)
        if (const auto data = m_MaterialDatas.find(renderer); renderer && data != m_MaterialDatas.end())
            ShowMaterials(*renderer, data->second.m_OriginalMaterials);
}

// On the board

void GridObjectComponent::OnGridObjectPlaced(Ref<GridHandler>) { EnableTrackEvents(); }
void GridObjectComponent::OnGridObjectRemoved(Ref<GridHandler>) { DisableTrackEvents(); }

// A piece of the board works until it leaves its place: a finger that only slips on it leaves it there.
void GridObjectComponent::SetInDraggingMode(bool isDragged, bool isSpawnedFromTray)
{
    // A piece lifted off the board is switched off by OnGridObjectRemoved instead.
    if (isDragged && isSpawnedFromTray)
        DisableTrackEvents();
}

// Highlights

void GridObjectComponent::AddHighlight(Colour color, bool updateColor)
{
    for (const Ref<Renderer>& renderer : m_AllRenderers)
    {
        const auto found = m_MaterialDatas.find(renderer);
        if (!renderer || found == m_MaterialDatas.end())
            continue;
        // Few pieces are ever tinted, so the copies are made for the first time that one is.
        MaterialData& data = found->second;
        // The tint goes onto copies because the originals are shared, and colouring them would
        // change whatever else uses them. An empty slot gets an empty entry to keep the order.
        if (data.m_NewMaterials.empty())
            for (const Held<Material>& original : data.m_OriginalMaterials)
                data.m_NewMaterials.push_back(original ? original->Copy() : Held<Material>());
        ShowMaterials(*renderer, data.m_NewMaterials);
        // Without updateColor the copies show the colour they had last.
        for (const Held<Material>& material : data.m_NewMaterials)
            if (material && updateColor)
                material->SetColour(color);
    }
}

// The tinted copies are kept for the next highlight.
void GridObjectComponent::RemoveHighlight() { ShowOriginalMaterials(); }

void GridObjectComponent::SetHighLightLayerStatus(bool setToHighLightLayer)
{
    // If the layer can't be found, each renderer falls back to its recorded one, so switching the
    // highlight on changes nothing.
    const std::optional<int> highlighted = FindLayer(HIGHLIGHTED_LAYER);
    for (const Ref<Renderer>& renderer : m_AllRenderers)
        if (const auto data = m_MaterialDatas.find(renderer); renderer && data != m_MaterialDatas.end())
            renderer->Owner()->SetLayer(setToHighLightLayer ? highlighted.value_or(data->second.m_Layer) : data->second.m_Layer);
}

void GridObjectComponent::SetToRedMaterial()
{
    const Ref<Material> red = RedMaterial();
    for (const Ref<Renderer>& renderer : m_AllRenderers)
        if (renderer)
            ShowMaterial(*renderer, red);
}

// Null without a manager; ShowMaterial then leaves the renderers alone.
Ref<Material> GridObjectComponent::RedMaterial() const
{
    const Ref<GridObjectHighlightManager> highlights = GridObjectHighlightManager::Current();
    return highlights ? highlights->RedMaterial() : nullptr;
}

void GridObjectComponent::SetToBaseMaterial() { ShowOriginalMaterials(); }

// Ghosts

void GridObjectComponent::SetGhostMode(bool ghostMode)
{
    // Set before any waiting, because the routine reads it only at its end: if ghost mode is
    // switched off meanwhile, the last wish counts.
    m_IsGhostMode = ghostMode;
    if (m_WaitedForAutoLoader || !Owner()->IsActive())
        return UpdateGhostVisuals();
    // Keeps the loaded object hidden until the routine has reached the point of giving it its
    // ghost looks.
    if (m_AutoLoader)
        m_AutoLoader->m_DeactivateGeneratedObjectOnLoad = true;
    Start(WaitForAutoLoadersAndSetGhostVisuals());
}

// It doesn't flash up in its real colours first.
Routine GridObjectComponent::WaitForAutoLoadersAndSetGhostVisuals()
{
    // Without a loader the loop is passed at once; otherwise it goes on until the materials can be
    // recorded.
    while (!m_CanTurnGhost && m_AutoLoader)
        co_yield WaitIfPaused(true);
    // From now on SetGhostMode acts directly and starts no further routine.
    m_WaitedForAutoLoader = true;
    if (m_AutoLoader && m_AutoLoader->GeneratedSceneObject())
        m_AutoLoader->GeneratedSceneObject()->SetActive(true);
    UpdateGhostVisuals();
    ScalePunchGhostVisuals();
}

void GridObjectComponent::UpdateGhostVisuals()
{
    // Leaving ghost mode doesn't wipe out red: a piece that is marked red stays so until its base
    // material is asked for.
    if (m_IsGhostMode)
        ShowGhostMaterial(false);
    else if (m_AssociatedGridObject && !m_AssociatedGridObject->IsInRedMaterial())
        ShowOriginalMaterials();
}

void GridObjectComponent::SetGhostHighlight(bool highlighted)
{
    if (m_AllRenderers.empty())
        UpdateGhostVisuals();
    ShowGhostMaterial(highlighted);
}

void GridObjectComponent::ShowGhostMaterial(bool isHighlighted)
{
    const Ref<Material> material = GhostMaterial(isHighlighted);
    for (const Ref<Renderer>& renderer : m_AllRenderers)
        if (renderer)
            ShowMaterial(*renderer, material);
}

// Parts without a class of their own look like grounds, unless they are toys.
Ref<Material> GridObjectComponent::GhostMaterial(bool isHighlighted) const
{
    const Ref<GhostLooks> looks = GhostLooks::Current();
    if (!looks)
        return {};
    const bool isToy = m_AssociatedGridObject && m_AssociatedGridObject->GridObjectType() == eGridObjectType::TOY;
    // The two conditions together choose the ground looks. A plain GridObjectComponent on track
    // gets Ground, the same on a toy gets Solid, and a derived class gets Solid on either.
    return &GetClass() == &StaticClass() && !isToy ? looks->Ground(isHighlighted) : looks->Solid(isHighlighted);
}

void GridObjectComponent::LogMissingReference(std::string_view type) const
{
    // The piece is looked for upwards from the component, to say in the log which one lacks the
    // reference; its name stays empty if there is none.
    const Ref<BoardPiece> gridObject = Owner()->GetAbove<BoardPiece>();
    LogWarning("Missing reference for " + std::string(type) + " on " + (gridObject ? gridObject->Owner()->Name() : std::string()) +
               " for component " + Owner()->Name() + ":" + std::string(GetClass().m_Name) + ".");
}
}

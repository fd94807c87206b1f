/*
 * Lets the parts of a ghost shrink away or grow back. Hide and Show first stop what still moves of
 * the given types, then ask PartsOf what to scale and start a tween for each part that isn't yet
 * at its final size; ground of several tiles makes its own tweens. All of them are kept in m_Parts
 * with their type, so that a later call can stop them by type.
 */
#include "game/grid/pieces/GhostGrowth.h"

#include "audio/AudioManager.h"
#include "engine/tween/Motions.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/board/Tile.h"
#include "game/grid/pieces/GridObject.h"
#include "game/grid/pieces/RailsComponent.h"
#include "game/grid/terrains/MultiTerrainComponent.h"

namespace game
{
namespace
{
constexpr float HIDE_SECONDS = 0.5f, SHOW_SECONDS = 0.3f;

void PlayGhostSound(const char* name)
{
    if (PlayState::Now().m_Mode == eGameMode::BUILD_MODE)
        AudioManager::Instance()->TryPlaySFX(name);
}
}

// False without a tile or a piece on it; a component whose object is switched off counts as
// missing.
bool GhostGrowth::IsThere(const Class& type) const
{
    const Ref<GridObject> piece = m_Ghost.AssociatedTile() ? m_Ghost.AssociatedTile()->SnappedObject() : nullptr;
    const Ref<GridObjectComponent> component = piece ? piece->GetGridComponent(type) : nullptr;
    return component && component->Owner()->IsActive();
}

// What can grow and shrink by itself. A ghost shows no more of itself than what is still missing there.
std::vector<Ref<SceneObject>> GhostGrowth::PartsOf(eGridObjectType type, bool isShowing) const
{
    const Ref<TerrainComponent> ground = m_Ghost.GetTerrainComponent();
    if (type == eGridObjectType::TOY)
        return {m_Ghost.Owner()};
    if (type == eGridObjectType::TERRAIN && ground && ground->TerrainVisualAnchor())
        return {ground->TerrainVisualAnchor()};
    const bool isTrack = type == eGridObjectType::TRACK || type == eGridObjectType::STUNT;
    // Hiding needs the ghost's own type; showing takes either of the two. Ground without an anchor
    // ends here with no parts.
    if (!isTrack || (!isShowing && m_Ghost.GridObjectType() != type))
        return {};

    std::vector<Ref<SceneObject>> parts;
    const auto add = [&](const GridObjectComponent& component) { std::ranges::copy(component.VisibleParts(), std::back_inserter(parts)); };
    const bool areRailsThere = isShowing && IsThere(RailsComponent::StaticClass());
    if (const Ref<RailsComponent> rails = m_Ghost.GetGridComponent<RailsComponent>(); rails && !areRailsThere)
        add(*rails);
    for (const Ref<GridObjectComponent>& component : m_Ghost.GridObjectComponents())
    {
        const eGhostPart part = component ? component->GhostPart() : eGhostPart::NONE;
        // Hiding a TRACK ghost takes SHAPE parts alone besides the rails; hiding a STUNT, or
        // showing, takes every part but NONE.
        const bool isWanted = part == eGhostPart::SHAPE || (part != eGhostPart::NONE && (isShowing || type == eGridObjectType::STUNT));
        // What goes ON_RAILS counts as there once the rails are, the rest once a component of its
        // own class is.
        if (isWanted && !(part == eGhostPart::ON_RAILS ? areRailsThere : isShowing && IsThere(component->GetClass())))
            add(*component);
    }
    return parts;
}

void GhostGrowth::Hide(float delay, const std::function<void()>& callback, const Types& types)
{
    // Whatever still moves jumps to full size, so a part caught at size 0 before growing isn't
    // passed over as hidden below.
    Stop({1, 1, 1}, &types);
    // Stop may have kept tweens of other types; the sound needs a new one on top of these.
    const std::size_t others = m_Parts.size();
    for (const eGridObjectType type : types)
        if (const auto large = Cast<MultiTerrainComponent>(m_Ghost.GetTerrainComponent()); large && type == eGridObjectType::TERRAIN)
            for (const Tween& tween : large->HideGhost(delay, callback))
                m_Parts.push_back({tween, type});
        else
            for (const Ref<SceneObject>& part : PartsOf(type, false))
                if (part->LocalScale().x != 0)
                    m_Parts.push_back({ScaleTo(part, 0, HIDE_SECONDS).Delay(delay).OnComplete(callback), type});
    if (m_Parts.size() > others)
        PlayGhostSound("QVBX_BP_PiecesDisappear");
}

void GhostGrowth::Show(float delay, const std::function<void()>& callback, const Types& types)
{
    Stop({}, &types);
    const std::size_t others = m_Parts.size();
    // Here the callback of a part hangs on the kill as well, so a later Stop can run it before the
    // part has grown.
    for (const eGridObjectType type : types)
        if (const auto large = Cast<MultiTerrainComponent>(m_Ghost.GetTerrainComponent()); large && type == eGridObjectType::TERRAIN)
            for (const Tween& tween : large->ShowGhost(delay, callback))
                m_Parts.push_back({tween, type});
        else
            for (const Ref<SceneObject>& part : PartsOf(type, true))
                if (part->LocalScale().x != 1)
                    m_Parts.push_back({ScaleTo(part, 1, SHOW_SECONDS).Delay(delay).OnComplete(callback).OnKill(callback), type});
    if (m_Parts.size() > others)
        PlayGhostSound("QVBX_BP_GuideAppears");
}

void GhostGrowth::Stop(Vector3 scale, const Types* types)
{
    // Their callbacks may start others.
    const std::vector<sPart> parts = std::exchange(m_Parts, {});
    for (auto part = parts.rbegin(); part != parts.rend(); ++part)
    {
        if (part->m_Tween.IsOver())
            continue;
        // Without a list of types everything is stopped; otherwise tweens of other types go back
        // on the list and run on.
        if (types && std::ranges::find(*types, part->m_Type) == types->end())
        {
            m_Parts.push_back(*part);
            continue;
        }
        // The target is read while the tween lives; the scale is set after the kill, so that the
        // tween can't write over it.
        const Ref<SceneObject> object = Cast<SceneObject>(part->m_Tween.Target());
        part->m_Tween.Kill();
        if (object)
            object->SetLocalScale(scale);
    }
}
}

/*
 * Dresses an engine from nothing but its name. The name gives an id, the id an archetype, and
 * these pick the body, skin material, face and wheels. Each part's renderers go into the list of
 * the base class, which then saves their layers and can show, hide or highlight them. Parts from
 * auto loaders may finish before or after Initialize; OnNotify takes them in either way.
 */
#include "game/trains/looks/EngineBuilder.h"

#include "core/extensions/EnumExtensions.h"
#include "core/extensions/FixedMap.h"
#include "core/extensions/TypeSafeEnum.h"
#include "game/catalogue/tables/TrainData.h"
#include "game/trains/looks/TrainFaceController.h"
#include "game/trains/looks/TrainWheelAnimator.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(EngineBuilder, m_TrainFaceController, InitOnAwake, m_EngineId, m_FrontLeftWheelLoader, m_FrontRightWheelLoader,
              m_BackLeftWheelLoader, m_BackRightWheelLoader, m_FrontLeftWheelAnimator, m_FrontRightWheelAnimator, m_BackLeftWheelAnimator,
              m_BackRightWheelAnimator)

namespace
{
// Front and back.
using Wheels = std::pair<const char*, const char*>;
// For engines that the exceptions below don't list.
constexpr Wheels DEFAULT_ENGINE_WHEELS{"TrainWheel", "TrainWheel"};
constexpr auto ENGINE_WHEEL_EXCEPTIONS_TO_LOADER_KEY = MakeFixedMap<eEngineId, Wheels>({
    {eEngineId::GRIMBLE_COW, {"CowWheelFront", "CowWheelBack"}},
    {eEngineId::SAFFRA_SWEET, {"GlitterWheelFront", "GlitterWheelBack"}},
});

// Chuffo's body asset has an underscore before "Body"; the other archetypes have none.
std::string BodyKey(eEngineArcheType archeType)
{
    const std::string name = EnumToAssetName(NameOf(archeType));
    return archeType == eEngineArcheType::CHUFFO ? name + "_Body" : name + "Body";
}
}

void EngineBuilder::OnCreate()
{
    Super::OnCreate();
    if (InitOnAwake)
        Initialize(std::string(NameOf(m_EngineId)));
}

void EngineBuilder::Initialize(const std::string& engineId)
{
    // Converted before anything is loaded, so an unknown name throws while the engine is still
    // untouched.
    const eEngineId id = CastedImplicitOperator<eEngineId>(engineId);
    const eEngineArcheType archeType = Global::TrainData::TRAIN_TO_ARCHTYPE(id);
    const std::string skin = EnumToAssetName(engineId);

    // Several skins can share one archetype and so one body, which is why the body goes by
    // archetype and the material by skin. LoadBody also collects the renderers that UpdateSkin
    // needs below.
    const Ref<SceneObject> body = LoadBody(BodyKey(archeType));
    // A hat, a crown, a surfboard: what only this skin wears waits below the body.
    if (const Ref<SceneObject> top = body ? body->Child(skin) : nullptr)
        top->SetActive(true);
    const Ref<Material> material = Load<Material>(Global::TrainData::SKIN_MATERIALS_PATH + skin);
    if (!material)
        throw std::runtime_error("There is no skin " + skin);
    // The copy belongs to this engine, so changing it leaves the loaded material and other engines
    // as they are.
    m_SkinMaterial = material->Copy();
    // Runs before face and wheels are collected, so at this point they keep the materials they
    // came with.
    UpdateSkin();

    Collect(m_TrainFaceController->Initialize(archeType));
    LoadWheels(id);
    // Must stay last: the base saves one layer for each renderer collected so far, and those of
    // face and wheels have to be among them.
    Super::Initialize(engineId);
}

// Can be called at any time. Before Initialize there is no skin and it does nothing; afterwards it
// skips renderers that wear the skin already.
void EngineBuilder::UpdateSkin()
{
    if (m_SkinMaterial)
        for (const Ref<Renderer>& renderer : m_Renderers)
            if (renderer && renderer->SharedMaterial() != Ref<Material>(m_SkinMaterial))
                renderer->SetSharedMaterial(m_SkinMaterial);
}

void EngineBuilder::LoadWheels(eEngineId engineId)
{
    const auto& exceptions = ENGINE_WHEEL_EXCEPTIONS_TO_LOADER_KEY;
    // GRIMBLE_COW gets "CowWheelFront" twice and "CowWheelBack" twice; an engine without an entry
    // gets "TrainWheel" four times.
    const auto [front, back] = exceptions.contains(engineId) ? exceptions.at(engineId) : DEFAULT_ENGINE_WHEELS;
    const auto load = [this](const char* key, Ref<Loader> loader, Ref<TrainWheelAnimator> animator)
    {
        const Ref<SceneObject> wheel =
            loader ? loader->LoadAndAssignAssetAsChildren(key, loader->Owner(), sAssignment::ToParent(true)) : nullptr;
        // Without a loader or an asset this wheel is left out, and the others still load.
        if (!wheel)
            return;
        // The wheel did not come through the animator, so it has to be told which object to turn.
        if (animator)
            animator->OnWheelLoadedManually(wheel);
        Collect(wheel->GetAllBelow<Renderer>(true));
    };
    load(front, m_FrontLeftWheelLoader, m_FrontLeftWheelAnimator);
    load(front, m_FrontRightWheelLoader, m_FrontRightWheelAnimator);
    load(back, m_BackLeftWheelLoader, m_BackLeftWheelAnimator);
    load(back, m_BackRightWheelLoader, m_BackRightWheelAnimator);
}

// What comes later wears the skin too, and dresses faces and wheels with it.
void EngineBuilder::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    if (const Ref<AutoLoader> loader = LoaderThatFinished(subject, arguments))
    {
        // If this happens before Initialize, the renderers are only collected here, and Initialize
        // gives them the skin.
        Collect(loader->Owner()->GetAllBelow<Renderer>(true));
        UpdateSkin();
    }
}
}

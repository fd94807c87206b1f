/*
 * Turns a preset into a behaviour, two layers and a set of body properties, then passes triggers,
 * frames and resets on to that behaviour. The behaviour answers through SetProperties, which
 * remembers the values and writes them to the rigid body. When the component is picked up, changes
 * its preset, leaves the grid or is destroyed, it also withdraws from the controller of its board,
 * which would otherwise go on watching it.
 */
#include "game/trains/contacts/PhysicsComponent.h"

#include "game/catalogue/tables/TrayItemData.h"
#include "game/grid/board/Board.h"
#include "game/grid/pieces/GridObject.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/contacts/ToyPhysicsBehaviour.h"
#include "game/trains/contacts/WagonPhysicsBehaviour.h"

namespace game
{
ENGINE_FIELDS(PhysicsComponent, m_Rigidbody, m_PhysicsPreset, m_PhysicsTriggerBoxCollider)

void PhysicsComponent::OnCreate()
{
    Super::OnCreate();
    if (!m_Rigidbody)
        m_Rigidbody = Owner()->GetBelow<RigidBody>(true);
    if (!m_PhysicsTriggerBoxCollider)
        m_PhysicsTriggerBoxCollider = Owner()->Get<BoxCollider>();
    // The behaviour is looked up when the timer ends, so after a change of preset the new one is
    // cleared.
    m_ExclusionListClearTimer.m_OnDone = [this] { m_PhysicsBehaviour->ClearExclusionList(); };
    m_ExclusionListClearTimer.m_IsHandlingPauseManager = true;
    Initialize();
}

void PhysicsComponent::Initialize()
{
    using Layers = Global::PhysicsData;
    struct sPreset
    {
        std::unique_ptr<IPhysicsBehaviour> (*m_Make)();
        // Of this object, which notices others, and of the grid object.
        int m_TriggerLayer, m_BodyLayer;
    };
    // A lambda without captures becomes a plain function pointer, which the table can hold; the
    // argument only tells it T.
    static constexpr auto MAKE = []<class T>(std::type_identity<T>) -> std::unique_ptr<IPhysicsBehaviour> (*)()
    {
        return []() -> std::unique_ptr<IPhysicsBehaviour> { return std::make_unique<T>(); };
    };
    // The preset's value is the index, so the rows keep the order of ePhysicsPreset: WAGON is 2
    // and gets the third row. A new preset needs its row at the same place.
    static const sPreset PRESETS[] = {
        {MAKE(std::type_identity<ToyPhysicsBehaviour>()), Layers::ToyTrigger, Layers::ToyCollider},
        {MAKE(std::type_identity<TrainPhysicsBehaviour>()), Layers::TrainTrigger, Layers::TrainCollider},
        {MAKE(std::type_identity<WagonPhysicsBehaviour>()), Layers::WagonTrigger, Layers::TrainCollider},
    };

    const sPreset& preset = PRESETS[std::size_t(m_PhysicsPreset)];
    m_PhysicsBehaviour = preset.m_Make();
    const PhysicsProperties properties = m_PhysicsBehaviour->Initialize(m_Rigidbody, this);
    Owner()->SetLayer(preset.m_TriggerLayer);
    if (m_PhysicsTriggerBoxCollider)
        m_PhysicsTriggerBoxCollider->SetTrigger(true);
    if (GetGridObject())
        GetGridObject()->Owner()->SetLayer(preset.m_BodyLayer);
    SetProperties(properties);
}

void PhysicsComponent::ChangePhysicsPreset(ePhysicsPreset preset)
{
    m_PhysicsPreset = preset;
    // Done before the new behaviour comes in, or the controller would later reset that one for a
    // movement of the old.
    LeavePhysicsController();
    m_PhysicsBehaviour->Destroy();
    Initialize();
}

void PhysicsComponent::SetProperties(const PhysicsProperties& properties)
{
    m_CurrentPhysicsProperties = properties;
    if (!m_Rigidbody)
        return LogMissingReference<RigidBody>();
    m_Rigidbody->SetMass(properties.m_Mass);
    m_Rigidbody->SetDrag(properties.m_Drag);
    m_Rigidbody->SetAngularDrag(properties.m_AngularDrag);
    m_Rigidbody->SetGravity(properties.m_UseGravity);
    m_Rigidbody->SetKinematic(properties.m_IsKinematic);
    // A car on the track asks for CONTINUOUS_DYNAMIC but is kinematic, so it gets
    // CONTINUOUS_SPECULATIVE. The wish stays in m_CurrentPhysicsProperties and takes effect once
    // the body is loose.
    m_Rigidbody->SetDetection(properties.m_IsKinematic ? eDetection::CONTINUOUS_SPECULATIVE : properties.m_collisionDetectionMode);
    m_Rigidbody->SetFrozen(properties.m_RigidBodyConstraints);
}

void PhysicsComponent::SetKinematic(bool isKinematic)
{
    // Only one flag of the copy changes, so a toy that starts to slide keeps its drag of 5 and its
    // frozen axes.
    PhysicsProperties properties = m_CurrentPhysicsProperties;
    properties.m_IsKinematic = isKinematic;
    SetProperties(properties);
}

void PhysicsComponent::OnFrame()
{
    m_ExclusionListClearTimer.Update();
    m_PhysicsBehaviour->OnFrame();
}

void PhysicsComponent::OnTriggerEnter(Ref<Collider> other) { m_PhysicsBehaviour->OnTriggerEnter(other); }
void PhysicsComponent::OnTriggerExit(Ref<Collider> other) { m_PhysicsBehaviour->OnTriggerExit(other); }
void PhysicsComponent::Reset() { m_PhysicsBehaviour->Reset(); }
void PhysicsComponent::TriggerSpecialPhysicsBehaviour(const std::string& key) { m_PhysicsBehaviour->TriggerSpecial(key); }

void PhysicsComponent::OnGridObjectRemoved(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectRemoved(gridHandler);
    LeavePhysicsController();
}

void PhysicsComponent::SetInDraggingMode(bool isDragged, bool isSpawnedFromTray)
{
    Super::SetInDraggingMode(isDragged, isSpawnedFromTray);
    if (m_Rigidbody)
        m_Rigidbody->SetHeld(isDragged);
    if (!isDragged)
        return;
    LeavePhysicsController();
    Reset();
}

Ref<PhysicsController> PhysicsComponent::GetController() const
{
    const Ref<GridObject> object = GetGridObject();
    // Without a grid object there is no board to ask, and leaving does nothing.
    return object ? Board::PartOf<PhysicsController>(object->GetBoard()) : nullptr;
}

void PhysicsComponent::LeavePhysicsController()
{
    if (const Ref<PhysicsController> controller = GetController())
        controller->UnhandlePhysicsComponentMovement(this);
}

void PhysicsComponent::OnDestroy()
{
    LeavePhysicsController();
    Super::OnDestroy();
    m_PhysicsBehaviour->Destroy();
}
}

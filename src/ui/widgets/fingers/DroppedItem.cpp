/*
 * Loads an object by its id, puts it under its owner and makes the owner touchable in the object's
 * shape. The order is fixed: fetch the object, copy its collider, attach it, then find or add the
 * controller that lets fingers move it. The longer overload hands on its parameters only after all
 * that has worked.
 */
#include "ui/widgets/fingers/DroppedItem.h"

#include "engine/audio/AudioClip.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collider2D.h"
#include "ui/widgets/fingers/TransformableController.h"
#include "ui/widgets/lists/ScrollItemAssetManager.h"

namespace game
{
ENGINE_FIELDS(DroppedItem, m_TouchPriority, m_SFXTouchBegin, m_SFXTouchEnd)

bool DroppedItem::LoadDropItem(const std::string& itemId)
{
    m_ItemId = itemId;
    const Ref<ScrollItemAssetManager> assets = ScrollItemAssetManager::Instance();
    if (!assets)
    {
        LogError("The lists need a scroll item asset manager in the scene.");
        return false;
    }
    const Ref<SceneObject> drop = assets->LoadDropItem(itemId);
    if (!drop)
    {
        Destroy(Owner());
        return false;
    }
    // Reads the object's local scale, so it comes before the object gets a new parent, which can
    // change that scale.
    ShapeCollider(*drop);
    drop->AttachKeepingWorld(Owner());
    drop->SetLocalPosition({});
    // Looked for after the attaching, so a controller that the loaded object brings along is used
    // and no second one is added.
    Ref<TransformableController> controller = Owner()->GetBelow<TransformableController>();
    if (!controller)
        controller = Owner()->AddComponent<TransformableController>();
    controller->SetSounds(m_SFXTouchBegin, m_SFXTouchEnd);
    controller->SetTouchPriority(m_TouchPriority);
    return true;
}

bool DroppedItem::LoadDropItem(const std::string& itemId, const std::map<std::string, std::string>& parameters)
{
    const bool isLoaded = LoadDropItem(itemId);
    if (isLoaded)
        LoadParameters(parameters);
    return isLoaded;
}

// It can be touched where what it shows can be.
void DroppedItem::ShapeCollider(const SceneObject& drop)
{
    const Vector3 scale = drop.LocalScale();
    if (const auto polygon = drop.GetBelow<PolygonCollider2D>())
        Owner()->AddComponent<PolygonCollider2D>()->SetPoints(polygon->Points());
    else if (const auto flat = drop.GetBelow<BoxCollider2D>())
    {
        const auto box = Owner()->AddComponent<BoxCollider2D>();
        box->SetSize(flat->Size() * Vector2{scale.x, scale.y});
        box->SetCentre(flat->Centre());
    }
    else if (const auto solid = drop.GetBelow<Collider>())
    {
        const auto box = Owner()->AddComponent<BoxCollider>();
        const auto original = Cast<BoxCollider>(solid);
        // A box of 2 by 3 by 1 at scale 2, 2, 1 becomes 4 by 6 by 1. Other solid shapes are
        // replaced by their world bounds, which have the scale in them already.
        box->SetSize(original ? original->Size() * scale : solid->WorldBounds().Size());
        if (original)
            box->SetCentre(original->Centre());
    }
    else
        LogError("DroppedItem has no Collider !");
}
}

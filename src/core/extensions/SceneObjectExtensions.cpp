/*
 * Helpers on scene objects that reset a transform, describe it as text, find objects by name and
 * change materials across a whole tree. The four material functions go through ChangeMaterials,
 * which walks the renderers, tests the shared material of each slot and hands the renderer's own
 * one to the change. Each function supplies just the test and the change.
 */
#include "core/extensions/SceneObjectExtensions.h"

#include "core/extensions/VectorExtensions.h"
#include "engine/data/Comparison.h"
#include "engine/render/Renderer.h"

namespace game
{
void ResetLocalValues(Ref<SceneObject> object)
{
    object->SetLocalScale({1, 1, 1});
    object->SetLocalPosition({});
    object->SetLocalAngles({});
}

std::string ToFormattedString(const SceneObject& object, bool isLocal)
{
    const std::string local = isLocal ? "Local " : "";
    const auto tell = [&](const char* what, Vector3 value)
    {
        const std::string text = ToInvariantString(value);
        // Takes the brackets off both ends, so "(1, 0, 2.5)" becomes "1, 0, 2.5".
        return local + what + ": " + text.substr(1, text.size() - 2);
    };
    return tell("Position", isLocal ? object.LocalPosition() : object.Position()) + "; " +
           tell("Rotation", isLocal ? object.LocalAngles() : object.Angles()) + "; " +
           tell("Scale", isLocal ? object.LocalScale() : object.Scale());
}

void FindChildrenByName(Ref<SceneObject> object, std::vector<Ref<SceneObject>>& children, std::string_view name, bool ignoreCase)
{
    // The object is tested before its children, so a parent precedes them in the list. What the
    // caller already had in the list stays.
    if (Contains(object->Name(), name, ignoreCase ? eComparison::CURRENT_CULTURE_IGNORE_CASE : eComparison::CURRENT_CULTURE))
        children.push_back(object);
    for (std::size_t i = 0; i < object->ChildCount(); ++i)
        FindChildrenByName(object->Child(i), children, name, ignoreCase);
}

namespace
{
// Changes the materials for which `isMeant` holds. The others need no copy of their own.
template <class IsMeant, class Change>
void ChangeMaterials(Ref<SceneObject> object, const IsMeant& isMeant, const Change& change)
{
    for (const Ref<Renderer>& renderer : object->GetAllBelow<Renderer>(true))
        for (std::size_t i = 0; i < renderer->MaterialCount(); ++i)
            if (const Ref<Material> shared = renderer->SharedMaterial(i); shared && isMeant(*shared))
                change(*renderer->OwnMaterial(i));
}

// Materials without this property are passed over by both colour functions and stay shared.
bool HasColour(const Material& material) { return material.Has("_Color"); }
}

void ReplaceShader(Ref<SceneObject> object, std::string_view originalShader, std::string_view newShader)
{
    // The shader's name must match as a whole and in the same case.
    ChangeMaterials(
        object, [&](const Material& material) { return material.ShaderName() == originalShader; },
        [&](Material& material) { material.SetShader(newShader); });
}

void ChangeShaderMainColor(Ref<SceneObject> object, Colour colour)
{
    ChangeMaterials(object, HasColour, [&](Material& material) { material.SetColour(colour); });
}

void ChangeShaderMainColorAlpha(Ref<SceneObject> object, float alpha)
{
    ChangeMaterials(object, HasColour, [&](Material& material) { material.SetAlpha(alpha); });
}

void ChangeShaderTextureAt(Ref<SceneObject> object, std::string_view propertyName, Ref<Texture> texture)
{
    // No test here: each slot that has a material gets the texture on the renderer's own one,
    // whatever its shader.
    ChangeMaterials(object, [](const Material&) { return true; }, [&](Material& material) { material.SetTexture(propertyName, texture); });
}
}

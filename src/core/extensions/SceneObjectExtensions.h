#pragma once

#include "engine/Engine.h"
#include "engine/base/Colour.h"

namespace engine
{
class Texture;
}

namespace game
{
// At the place of its parent, unturned and in its own size.
void ResetLocalValues(Ref<SceneObject> object);
// Where it is, for developers: "Position: 1, 0, 2.5; Rotation: 0, 90, 0; Scale: 1, 1, 1", in the world or below its parent.
std::string ToFormattedString(const SceneObject& object, bool isLocal = false);

// Those of the object and all below it whose name contains this one, added to a list in the order of the tree.
void FindChildrenByName(Ref<SceneObject> object, std::vector<Ref<SceneObject>>& children, std::string_view name, bool ignoreCase = false);

// The nearest enabled component of a kind above the object, itself left out. Where none is enabled, that of the topmost.
template <class T>
Ref<T> GetComponentInParent(Ref<SceneObject> object)
{
    Ref<T> found;
    for (object = object->Parent(); object && !(found && found->IsEnabled()); object = object->Parent())
        found = object->template Get<T>();
    return found;
}

// On the object and all below it. Each renderer changes its own materials, so others that look the same stay as they are.
void ReplaceShader(Ref<SceneObject> object, std::string_view originalShader, std::string_view newShader);
void ChangeShaderMainColor(Ref<SceneObject> object, Colour colour);
void ChangeShaderMainColorAlpha(Ref<SceneObject> object, float alpha);
void ChangeShaderTextureAt(Ref<SceneObject> object, std::string_view propertyName, Ref<Texture> texture);
}

#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Pointer.h"
#include "engine/input/Input.h"

namespace engine
{
// Takes fingers and keys to what is on canvases, while it is switched on. Of several only the latest works, so that nothing
// is told twice: a screen's own one goes before that of the app.
class EventSystem : public Component
{
    ENGINE_CLASS(EventSystem, Component)

public:
    static Ref<EventSystem> Current();

    // What keys act on. The old and the new one hear of it at once.
    Ref<SceneObject> Selected() const { return m_Selected; }
    void SetSelected(Ref<SceneObject> object);
    // Whether the player steers with keys or a controller, and not with fingers. What is selected is shown only then, and there is
    // always something.
    static bool AreKeysUsed();
    // Where keys begin when nothing is selected.
    Ref<SceneObject> FirstSelected() const { return m_FirstSelected; }
    void SetFirstSelected(Ref<SceneObject> object) { m_FirstSelected = object; }
    // How far a finger has to move before it drags, in pixels of the game's screen.
    void SetPixelDragThreshold(int pixels) { m_PixelDragThreshold = pixels; }

protected:
    void OnEnable() override;
    void OnDisable() override;
    virtual Ref<SceneObject> FindFirst() const { return m_FirstSelected; }

private:
    friend struct sEventSystems;

    // As if all its fingers had been taken away.
    void LetGo();
    void TakeTouch(const sTouch& touch);
    void TakeWheel();
    void TakeKeys();
    bool IsStruck(eKey key);
    void UseKeys();
    void SelectFirst();
    void Press(sPointer& pointer);
    void Move(sPointer& pointer, Vector2 to);
    void Lift(sPointer& pointer, bool isCanceled);
    void Drag(sPointer& pointer);
    void FindOver(sPointer& pointer);
    bool HasGivenWay(const sPointer& pointer) const;
    void SetOver(sPointer& pointer, Ref<SceneObject> over);

    Ref<SceneObject> m_FirstSelected;
    int m_PixelDragThreshold = 10;

    Ref<SceneObject> m_Selected;
    // What was selected when this was switched off.
    Ref<SceneObject> m_Left;
    // When a key that is held counts again.
    double m_NextStrike = 0;
    // Handlers may switch this off while one is being told about.
    std::vector<std::shared_ptr<sPointer>> m_Pointers;
};
}

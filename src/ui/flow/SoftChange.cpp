/*
 * Keeps a copy of the last picture and draws it over each new one while it fades to 0 within 0.3
 * seconds, then destroys its own object.
 */
#include "ui/flow/SoftChange.h"

#include "engine/render/Screen.h"
#include "engine/tween/Motions.h"

namespace game
{
ENGINE_FIELDS(SoftChange)

void SoftChange::Begin()
{
    const Ref<SceneObject> place = World::Current().Create("SoftChange");
    // It has to outlive the scene whose picture it holds.
    place->KeepAcrossScenes();
    place->AddComponent<SoftChange>();
}

void SoftChange::OnCreate()
{
    constexpr float DURATION = 0.3f, AFTER_ALL_OTHERS = 99;
    const Ref<Texture> shown = Screen::Picture();
    m_Last = Texture::MakeTarget(shown->Width(), shown->Height(), 1);
    Screen::Copy(shown, m_Last);
    m_Fading = Material::Make("Pembo Studios/Unlit Transparent");

    const Ref<Camera> camera = Owner()->AddComponent<Camera>();
    camera->SetClear(eClear::NOTHING);
    camera->SetDepth(AFTER_ALL_OTHERS);
    camera->SetMask(0);
    // Real time keeps the fade going even while game time is paused.
    FadeTo(m_Fading, 0, DURATION).InRealTime().OnComplete([self = Ref(this)] { Destroy(self->Owner()); });
}

void SoftChange::OnPictureDrawn(Ref<Texture> from, Ref<Texture> to)
{
    // The new picture goes first, as the old one is blended over it.
    Screen::Copy(from, to);
    Screen::Copy(m_Last, to, m_Fading);
}
}

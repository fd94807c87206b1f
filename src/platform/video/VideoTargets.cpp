/*
 * Fits a film's picture to whatever shows it: a camera, a texture, or the scale of a mesh or
 * sprite. Resize drives it: it measures the target through GetTargetSize, has FitPicture work out
 * the new size and hands that to SetScaledSize. A measure of zero means that there is nothing to
 * fit into, and the target then stays as it is.
 */
#include "platform/video/VideoTargets.h"

#include "ui/cameras/CameraManager.h"

namespace game
{
ENGINE_FIELDS(VideoTarget)
ENGINE_FIELDS(CameraVideoTarget, m_Camera, m_CameraAlpha, m_CameraPlane)
ENGINE_FIELDS(RenderTextureVideoTarget, m_Texture)
ENGINE_FIELDS(RendererVideoTarget, m_Renderer, m_PropertyName)
ENGINE_FIELDS(MeshRendererVideoTarget)
ENGINE_FIELDS(SpriteRendererVideoTarget)

void VideoTarget::Resize(Vector2 sourceSize, eVideoFit aspectRatio)
{
    // Kept from the first measure, since SetScaledSize changes what GetTargetSize gives: when a
    // 400x400 texture has become 400x200, the next film is still fitted into 400x400. A zero isn't
    // kept, so a target that had no texture yet is measured again.
    if (!m_FirstSize || m_FirstSize == Vector2())
        m_FirstSize = GetTargetSize();
    if (sourceSize.x > 0 && sourceSize.y > 0 && m_FirstSize->x > 0 && m_FirstSize->y > 0)
        SetScaledSize(FitPicture(aspectRatio, sourceSize, *m_FirstSize));
}

Ref<Camera> CameraVideoTarget::GetCamera() const
{
    const Ref<Camera> camera = CameraManager::IsInstanceNull() ? m_Camera : CameraManager::Instance()->GUICamera();
    return camera ? camera : Camera::Main();
}

Vector2 CameraVideoTarget::GetTargetSize() const
{
    return m_Camera ? Vector2{2 * m_Camera->HalfHeight(), m_Camera->HalfHeight()} : Vector2();
}

void CameraVideoTarget::SetScaledSize(Vector2 size)
{
    if (m_Camera)
        m_Camera->SetHalfHeight(size.y);
}

void RenderTextureVideoTarget::SetTargetTexture(Held<Texture> texture)
{
    m_Texture = texture;
    NotifyModified();
}

Vector2 RenderTextureVideoTarget::GetTargetSize() const
{
    return m_Texture ? Vector2{float(m_Texture->Width()), float(m_Texture->Height())} : Vector2();
}

void RenderTextureVideoTarget::SetScaledSize(Vector2 size)
{
    // Compared in whole pixels, as 300.6 becomes 300 in the texture. An equal size keeps the
    // texture that is already being shown.
    if (m_Texture && (m_Texture->Width() != int(size.x) || m_Texture->Height() != int(size.y)))
        m_Texture = Texture::MakeTarget(int(size.x), int(size.y), 1);
}

Vector2 MeshRendererVideoTarget::GetTargetSize() const
{
    const Vector3 scale = m_Renderer ? m_Renderer->Owner()->LocalScale() : Vector3();
    return {scale.x, scale.y};
}

void MeshRendererVideoTarget::SetScaledSize(Vector2 size)
{
    m_Renderer->Owner()->SetLocalScale({size.x, size.y, m_Renderer->Owner()->LocalScale().z});
}

void SpriteRendererVideoTarget::OnCreate()
{
    Super::OnCreate();
    if (!m_Renderer)
        return;
    m_RectTransform = m_Renderer->Owner()->Get<RectTransform>();
    // A scale of zero hides it until SetScaledSize. Without a RectTransform GetTargetSize stays
    // zero and Resize would never bring the scale back, hence the condition.
    if (m_RectTransform)
        m_Renderer->Owner()->SetLocalScale({});
    if (const Ref<SpriteRenderer> sprite = Cast<SpriteRenderer>(m_Renderer))
        sprite->SetSprite(CreateSprite());
}

sSprite SpriteRendererVideoTarget::CreateSprite()
{
    sSprite sprite;
    sprite.m_Texture = Texture::Make(1, 1);
    sprite.m_PixelsPerUnit = 1;
    return sprite;
}

Vector2 SpriteRendererVideoTarget::GetTargetSize() const { return m_RectTransform ? m_RectTransform->GetRect().Size() : Vector2(); }

void SpriteRendererVideoTarget::SetScaledSize(Vector2 size) { m_Renderer->Owner()->SetLocalScale({size.x, size.y, 0}); }
}

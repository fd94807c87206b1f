#pragma once

#include "engine/Engine.h"
#include "engine/canvas/RectTransform.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/video/VideoPlayer.h"

namespace game
{
// Where the picture of a film goes. It changes its size so that the film fits.
class VideoTarget : public Component
{
    ENGINE_CLASS(VideoTarget, Component)

public:
    virtual eVideoPlace RenderMode() const { return eVideoPlace::FAR_PLANE; }
    // The film's size in pixels. It is always fitted into the size that the target had at first.
    void Resize(Vector2 sourceSize, eVideoFit aspectRatio);
    // The player asks it anew.
    Event<Ref<VideoTarget>> Modified;

protected:
    // Zero when there is nothing to fit into.
    virtual Vector2 GetTargetSize() const { return {}; }
    virtual void SetScaledSize(Vector2) {}
    void NotifyModified() { Modified.Raise(this); }

private:
    std::optional<Vector2> m_FirstSize;
};

// Before all that a camera sees, or behind it. With a camera manager that is always the camera of the controls.
class CameraVideoTarget : public VideoTarget
{
    ENGINE_CLASS(CameraVideoTarget, VideoTarget)

public:
    enum class eCameraPlane
    {
        FarClip,
        NearClip,
    };

    eVideoPlace RenderMode() const override { return eVideoPlace(m_CameraPlane); }
    Ref<Camera> GetCamera() const;
    float TargetCameraAlpha() const { return m_CameraAlpha; }

protected:
    Vector2 GetTargetSize() const override;
    void SetScaledSize(Vector2 size) override;

private:
    Ref<Camera> m_Camera;
    float m_CameraAlpha = 1;
    eCameraPlane m_CameraPlane = eCameraPlane::FarClip;
};

// Into a texture that somebody shows.
class RenderTextureVideoTarget : public VideoTarget
{
    ENGINE_CLASS(RenderTextureVideoTarget, VideoTarget)

public:
    eVideoPlace RenderMode() const override { return eVideoPlace::TEXTURE; }
    Held<Texture> TargetTexture() const { return m_Texture; }
    void SetTargetTexture(Held<Texture> texture);

protected:
    Vector2 GetTargetSize() const override;
    // Players draw into the new one from the next film on.
    void SetScaledSize(Vector2 size) override;

private:
    Held<Texture> m_Texture;
};

// As a texture of a renderer's material.
class RendererVideoTarget : public VideoTarget
{
    ENGINE_CLASS(RendererVideoTarget, VideoTarget)

public:
    eVideoPlace RenderMode() const override { return eVideoPlace::MATERIAL; }
    Ref<Renderer> TargetMaterialRenderer() const { return m_Renderer; }

    std::string m_PropertyName = "_MainTex";

protected:
    Ref<Renderer> m_Renderer;
};

class MeshRendererVideoTarget : public RendererVideoTarget
{
    ENGINE_CLASS(MeshRendererVideoTarget, RendererVideoTarget)

protected:
    Vector2 GetTargetSize() const override;
    void SetScaledSize(Vector2 size) override;
};

// Unseen until the film has a picture.
class SpriteRendererVideoTarget : public RendererVideoTarget
{
    ENGINE_CLASS(SpriteRendererVideoTarget, RendererVideoTarget)

protected:
    void OnCreate() override;
    Vector2 GetTargetSize() const override;
    void SetScaledSize(Vector2 size) override;

private:
    // One unit large, so that its scale is its size.
    static sSprite CreateSprite();

    Ref<RectTransform> m_RectTransform;
};
}

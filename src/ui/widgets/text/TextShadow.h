#pragma once

#include "engine/Engine.h"
#include "engine/base/Colour.h"

namespace engine
{
class TextMesh;
}

namespace game
{
struct sTextShadowLayer
{
    // To the side and down, for letters of the base size; how far behind the text.
    Vector3 Offset;
    engine::Colour Colour;
    ENGINE_RECORD(Offset, Colour)
};

struct sTextShadowSetting
{
    // 0 for the same offsets at every size.
    int BaseFontSize = 0;
    std::vector<sTextShadowLayer> Layers;
    ENGINE_RECORD(BaseFontSize, Layers)
};

// Copies of the 3D text beside it that lie behind it as its shadow, always to the same side, however the text turns.
class TextShadow : public Component
{
    ENGINE_CLASS(TextShadow, Component)

public:
    // When the shadow is made. With NONE somebody calls Initialize.
    enum class eScaleTiming
    {
        START,
        AWAKE,
        NONE,
    };

    void Initialize();
    void RefreshShadow();
    void SetColor(Colour colour);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    Ref<TextMesh> MakeLayer(std::size_t index);

    eScaleTiming m_RefreshTiming = eScaleTiming::START;
    sTextShadowSetting m_Settings;

    Ref<TextMesh> m_BaseTextMesh;
    std::vector<Ref<TextMesh>> m_ShadowMeshes;
    std::optional<float> m_LastRotation;
};
}

#pragma once

#include "engine/render/DrawList.h"

namespace engine
{
// Brings what a camera sees to the graphics card: the shadows first, then the picture.
class Painter
{
public:
    static void Paint(const Camera& camera);
    // A whole picture onto another, through a material that takes it as its main texture.
    static void PaintOver(Ref<Texture> from, Ref<Texture> to, Material& material);

    // How finely shadows and edges are drawn: "Simple", "Good" or "Beautiful".
    static const std::vector<std::string_view>& QualityNames();
    static int Quality();
    static void SetQuality(int index);

private:
    struct sBatch
    {
        std::size_t m_First, m_End;
    };
    struct sLighting;

    Painter(const Camera& camera);
    void FindBatches();
    void SendGeometry();
    void PaintShadows();
    void PaintPicture();
    void SetShared(const class ShaderProgram& program) const;
    void Draw(const sBatch& batch) const;

    const Camera& m_Camera;
    DrawList m_List;
    std::vector<sBatch> m_Batches;
    Ref<class Light> m_Sun;
    // From the world to the shadow map, and how large one of its pixels is in the world.
    Matrix m_Shadow;
    float m_ShadowGrain = 0, m_ShadowReach = 0;
    bool m_HasShadows = false;
};
}

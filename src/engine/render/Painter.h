#pragma once

#include "engine/base/Rect.h"
#include "engine/render/DrawList.h"
#include "engine/render/ShaderProgram.h"

namespace engine
{
// Brings what a camera sees to the graphics card: the shadows first, then the picture.
class Painter
{
public:
    static void Paint(const Camera& camera);
    // A whole picture onto another, through a material that takes it as its main texture.
    static void PaintOver(Ref<Texture> from, Ref<Texture> to, const Material& material);

    // How finely shadows and edges are drawn: "Simple", "Good" or "Beautiful".
    static const std::vector<std::string_view>& QualityNames();
    static int Quality();
    static void SetQuality(int index);
    // What keeps light from most surfaces, at this quality.
    static eShadows UsualShadows();
    // Drawn since the last call, those of shadows too.
    static std::size_t TakeTriangles();

private:
    struct sBatch
    {
        std::size_t m_First, m_End;
    };
    // From the world to a shadow map, and to the part of it that the picture needs; how much of the world the map is across, and how deep.
    struct sShadowView
    {
        Matrix m_Seen, m_Needed;
        float m_Reach, m_Depth;
    };

    Painter(const Camera& camera);
    void LeaveOutWhatIsHidden();
    void FindBatches();
    void SendGeometry();
    std::optional<sShadowView> FindShadowView(Quaternion light, int size, float softness) const;
    void FindShadows();
    void PaintShadowMap(sCardTarget& map, int size, const sShadowView& view) const;
    void PaintShadows() const;
    void PaintHidden() const;
    void PaintPicture();
    void SetShared(const ShaderProgram& program) const;
    void SetShadow(const ShaderProgram& program, const char* view, const char* form, const char* map, int unit,
                   const std::optional<sShadowView>& shadow, const sCardTarget& target, float softness) const;
    void Draw(const sBatch& batch) const;

    const Camera& m_Camera;
    DrawList m_List;
    std::vector<sBatch> m_Batches;
    Ref<class Light> m_Sun;
    // What a surface that takes shadows asks.
    eShadows m_Shadows = eShadows::NONE;
    std::optional<sShadowView> m_SunView, m_SkyView;
    // What a later camera will hide, in parts of the picture.
    std::optional<Rect> m_Hidden;
};
}

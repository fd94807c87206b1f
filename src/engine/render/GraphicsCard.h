#pragma once

#include "engine/base/Colour.h"
#include "engine/base/Maths.h"

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace engine
{
// A corner of a mesh. The colour's bytes are red, green, blue, alpha.
struct sVertex
{
    Vector3 m_Position, m_Normal;
    Vector2 m_Uv, m_Uv2;
    std::uint32_t m_Colour = 0xFFFFFFFF;
};

std::uint32_t ToVertexColour(Colour colour);

// How a texture is kept and read.
struct sTextureForm
{
    int m_Width = 0, m_Height = 0;
    bool m_IsRepeated = false;
    bool m_IsSmooth = true;
    // Smaller copies, for what is seen from far away.
    bool m_HasSteps = false;
    // Pictures hold colours as screens take them; data, such as a mask, is read as it is.
    bool m_IsColour = true;
};

// A picture that can be drawn into: the parts that the card keeps of it. 0 where it has none.
struct sCardTarget
{
    int m_Width = 0, m_Height = 0;
    unsigned m_Texture = 0;
    // Several samples for each pixel are drawn here, and brought together in the texture afterwards.
    int m_SampleCount = 1;
    unsigned m_Frame = 0, m_Samples = 0, m_Depth = 0;
    unsigned m_ResolvedFrame = 0;
};

// In pixels, from the lower left.
struct sPixelRect
{
    int m_X = 0, m_Y = 0, m_Width = 0, m_Height = 0;
};

// One of many that are drawn by the same call.
struct sInstance
{
    // The rows of its placement: what x, y, z and 1 add to each axis of the world.
    float m_Rows[3][4];
    // Colours of its own, as vertices have them.
    std::uint32_t m_Tint = 0xFFFFFFFF, m_TrimTint = 0xFFFFFFFF;
};

// How the triangles of one draw call meet what is there.
struct sDrawMode
{
    bool m_IsBlended = false;
    bool m_IsAdded = false;
    bool m_WritesColour = true;
    bool m_WritesDepth = true;
    bool m_TestsDepth = true;
    bool m_IsTwoSided = false;
    bool m_IsMirrored = false;
    // Alpha is the share of each pixel's samples that is drawn.
    bool m_HasGaps = false;
    bool operator==(const sDrawMode&) const = default;
};

// The graphics driver, in the few ways in which this renderer uses it. There is none without a window: then nothing is
// drawn, and everything else works.
class GraphicsCard
{
public:
    // After a window has made its drawing context the current one.
    static void Connect();
    static void Disconnect();
    static bool IsThere();
    static const std::string& Name();

    static void SetTexture(unsigned& texture, const sTextureForm& form, const void* pixels);
    static void FreeTexture(unsigned& texture);

    static sCardTarget MakeTarget(int width, int height, int samples);
    // What cameras need there. To copy a picture takes none.
    static void AddDepth(sCardTarget& target);
    // Only the picture stays, until it wakes and is clear again.
    static void Rest(sCardTarget& target);
    static void Wake(sCardTarget& target);
    // Depth only; reading it compares.
    static sCardTarget MakeShadowTarget(int size);
    static void FreeTarget(sCardTarget& target);
    // What is drawn from now on goes there.
    static void Begin(const sCardTarget& target, sPixelRect where);
    // Of the place that was begun. The colour is linear; none leaves the picture.
    static void Clear(const float* colour, bool withDepth);
    // Makes what was drawn readable, as a texture and for Read.
    static void End(const sCardTarget& target);
    // Four bytes for each pixel, the lowest row first.
    static std::vector<std::uint32_t> Read(const sCardTarget& target, sPixelRect where);
    // Shows the picture in this part of the window, and a colour around it.
    static void Present(const sCardTarget& target, sPixelRect where, int windowWidth, int windowHeight, Colour around);

    // Triangles are kept in a buffer each, or together in the one that changes with every camera.
    static void SetMesh(unsigned& mesh, std::span<const sVertex> vertices, std::span<const std::uint32_t> indices);
    static void FreeMesh(unsigned& mesh);
    static void SetInstances(std::span<const sInstance> instances);

    // 0, and an error in the log, when the driver refuses it.
    static unsigned MakeProgram(const std::string& vertexText, const std::string& fragmentText);
    static int FindInput(unsigned program, const char* name);
    static void UseProgram(unsigned program);
    // 1 to 4 numbers, or the 16 of a matrix, column by column.
    static void SetInput(int place, std::span<const float> numbers);
    static void SetInputTexture(int place, int unit, unsigned texture);
    static void SetMode(sDrawMode mode);
    static void Draw(unsigned mesh, std::size_t firstIndex, std::size_t indexCount, std::size_t firstInstance, std::size_t instanceCount);

    // Counted since the last call.
    static int TakeDrawCalls();
    // Bytes of all that lies there now: pictures, what is drawn into, and triangles.
    static std::size_t HeldMemory();
};
}

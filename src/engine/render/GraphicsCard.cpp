/*
 * Wraps OpenGL for the renderer: textures, targets to draw into, meshes, shader programs and the
 * draw call itself. One shared record, s_Card, exists from Connect to Disconnect; it remembers the
 * bound program, layout and mode to spare repeated calls, and the bytes of what was made. Most
 * methods need that record, while those that free things also work without it and then just reset
 * the caller's numbers. To draw, Begin chooses the target, UseProgram comes before the inputs that
 * belong to it, SetInstances fills the shared buffer, and Draw reads from it. End then brings the
 * samples together for whoever reads the picture.
 */
#include "engine/render/GraphicsCard.h"

#include "engine/base/Log.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <bit>
#include <cassert>
#include <unordered_map>
#include <utility>

namespace engine
{
namespace
{
// Textures are filled here, so that those which are in use stay where they are.
constexpr GLenum UPLOAD_UNIT = GL_TEXTURE15;

// Places of the vertex inputs, the same in every program and layout, so that any mesh can be drawn
// with any program. A matrix of three rows takes three places: INSTANCE_ROWS is 5 and fills 5 to
// 7, so INSTANCE_TINT is 8.
enum eInput
{
    POSITION,
    NORMAL,
    UV,
    UV2,
    COLOUR,
    INSTANCE_ROWS,
    INSTANCE_TINT = INSTANCE_ROWS + 3,
    INSTANCE_TRIM_TINT,
};

struct sBuffers
{
    // The layout's number is also the number by which callers know the mesh.
    unsigned m_Layout = 0, m_Vertices = 0, m_Indices = 0;
    std::size_t m_Size = 0;
};

// Of the one context that the program has. It ends with the process.
struct sCard
{
    std::string m_Name;
    std::unordered_map<unsigned, sBuffers> m_Meshes;
    // In bytes, of textures and of what is drawn into without being read.
    std::unordered_map<unsigned, std::size_t> m_Textures, m_Storages;
    // One buffer for the instances of all meshes, filled anew by each SetInstances.
    unsigned m_Instances = 0;
    // What is bound now. These must change together with the driver's state, or a later call is
    // skipped though it is needed.
    unsigned m_Program = 0, m_Layout = 0;
    sDrawMode m_Mode;
    sPixelRect m_Where;
    int m_DrawCalls = 0;
};
// Null before Connect and after Disconnect.
sCard* s_Card = nullptr;

void Switch(GLenum what, bool isOn) { (isOn ? glEnable : glDisable)(what); }

void ApplyMode(const sDrawMode& mode)
{
    // Alpha 0.25 gives a quarter of the new colour plus three quarters of the old when blended, or
    // plus all of the old when added.
    Switch(GL_BLEND, mode.m_IsBlended || mode.m_IsAdded);
    // Alpha is gathered too, for pictures with a transparent background.
    glBlendFuncSeparate(GL_SRC_ALPHA, mode.m_IsAdded ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glColorMask(mode.m_WritesColour, mode.m_WritesColour, mode.m_WritesColour, mode.m_WritesColour);
    glDepthMask(mode.m_WritesDepth);
    // Switching the depth test off would also stop the writing of depth, so without a test
    // everything passes instead.
    glDepthFunc(mode.m_TestsDepth ? GL_LEQUAL : GL_ALWAYS);
    Switch(GL_CULL_FACE, !mode.m_IsTwoSided);
    // A mirrored placement turns clockwise triangles into counterclockwise ones. Without the
    // change their front sides would be culled.
    glFrontFace(mode.m_IsMirrored ? GL_CCW : GL_CW);
    Switch(GL_SAMPLE_ALPHA_TO_COVERAGE, mode.m_HasGaps);
    // Once alpha has chosen the samples, those count as opaque. Otherwise it would weaken them a
    // second time.
    Switch(GL_SAMPLE_ALPHA_TO_ONE, mode.m_HasGaps);
}

// Four bytes for each pixel, whether of colour or of depth.
std::size_t SizeOf(int width, int height) { return std::size_t(width) * std::size_t(height) * 4; }

// A storage of 0 is allowed: OpenGL ignores it, and there is nothing to erase.
void FreeStorage(unsigned& storage)
{
    glDeleteRenderbuffers(1, &storage);
    s_Card->m_Storages.erase(std::exchange(storage, 0));
}

// Leaves the new frame bound, which MakeShadowTarget relies on.
unsigned MakeFrame(unsigned texture, GLenum part)
{
    unsigned frame = 0;
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, part, GL_TEXTURE_2D, texture, 0);
    return frame;
}

// Attaches the storage to whatever frame is bound, so the caller binds its own first.
unsigned MakeStorage(int samples, GLenum form, int width, int height, GLenum part)
{
    unsigned storage = 0;
    glGenRenderbuffers(1, &storage);
    glBindRenderbuffer(GL_RENDERBUFFER, storage);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, form, width, height);
    // Each sample takes its own four bytes: 1280 x 720 with 4 samples is 14,745,600 bytes. A count
    // of 0 means a plain storage and is reckoned as 1.
    s_Card->m_Storages[storage] = SizeOf(width, height) * std::size_t(std::max(samples, 1));
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, part, GL_RENDERBUFFER, storage);
    return storage;
}

void CopyFrame(unsigned from, unsigned to, int width, int height, sPixelRect where)
{
    // A copy is cut off by the scissor too, and the last one may belong to another target. It
    // stays off afterwards, and both frame bindings are changed.
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    const bool isSameSize = width == where.m_Width && height == where.m_Height;
    glBlitFramebuffer(0, 0, width, height, where.m_X, where.m_Y, where.m_X + where.m_Width, where.m_Y + where.m_Height, GL_COLOR_BUFFER_BIT,
                      isSameSize ? GL_NEAREST : GL_LINEAR);
}

void BindLayout(unsigned layout)
{
    // The exchange returns the former layout, so the driver is called only on a change.
    if (std::exchange(s_Card->m_Layout, layout) != layout)
        glBindVertexArray(layout);
}
}

// Keeps the bytes in their order in memory, since the card reads them one by one as four inputs
// and not as one number.
std::uint32_t ToVertexColour(Colour colour) { return std::bit_cast<std::uint32_t>(colour.ToBytes()); }

void GraphicsCard::Connect()
{
    static bool s_IsFirst = true;
    assert(s_IsFirst && "one window in each process: numbers that its card gave are kept");
    s_IsFirst = false;
    s_Card = new sCard;
    s_Card->m_Name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    glGenBuffers(1, &s_Card->m_Instances);
    glEnable(GL_DEPTH_TEST);
    // Shaders give linear colours; the card encodes them when it writes to an sRGB picture, and
    // decodes what is there for blending.
    glEnable(GL_FRAMEBUFFER_SRGB);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // Not through SetMode, which would find the remembered mode equal and leave the driver's own
    // defaults in place.
    ApplyMode(s_Card->m_Mode);
}

// Deletes only the record. Numbers that are still held elsewhere are simply set to 0 when they are
// freed later.
void GraphicsCard::Disconnect() { delete std::exchange(s_Card, nullptr); }

bool GraphicsCard::IsThere() { return s_Card; }

const std::string& GraphicsCard::Name()
{
    static const std::string s_None = "none";
    return s_Card ? s_Card->m_Name : s_None;
}

// Textures

void GraphicsCard::SetTexture(unsigned& texture, const sTextureForm& form, const void* pixels)
{
    // A texture that has a number keeps it and gets new contents, so whoever holds the number sees
    // the new picture.
    if (!texture)
        glGenTextures(1, &texture);
    glActiveTexture(UPLOAD_UNIT);
    glBindTexture(GL_TEXTURE_2D, texture);
    // Null pixels only make room, with undefined contents.
    glTexImage2D(GL_TEXTURE_2D, 0, form.m_IsColour ? GL_SRGB8_ALPHA8 : GL_RGBA8, form.m_Width, form.m_Height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 pixels);
    // With steps, 256 x 256 pixels count as 262,144 * 4 / 3 = 349,525 bytes.
    if (form.m_HasSteps)
        glGenerateMipmap(GL_TEXTURE_2D);
    // Each smaller copy has a quarter of the last one's pixels.
    s_Card->m_Textures[texture] = SizeOf(form.m_Width, form.m_Height) * (form.m_HasSteps ? 4 : 3) / 3;
    const int wrap = form.m_IsRepeated ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    const int near = form.m_IsSmooth ? GL_LINEAR : GL_NEAREST;
    const int far = form.m_IsSmooth ? GL_LINEAR_MIPMAP_LINEAR : GL_NEAREST_MIPMAP_NEAREST;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    // A filter that asks for steps makes a texture without them incomplete, and it can't be
    // sampled then.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, form.m_HasSteps ? far : near);
}

void GraphicsCard::FreeTexture(unsigned& texture)
{
    if (s_Card && texture)
    {
        glDeleteTextures(1, &texture);
        s_Card->m_Textures.erase(texture);
    }
    texture = 0;
}

// Targets

sCardTarget GraphicsCard::MakeTarget(int width, int height, int samples)
{
    sCardTarget target{.m_Width = width, .m_Height = height};
    SetTexture(target.m_Texture, {.m_Width = width, .m_Height = height}, nullptr);
    int most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    // Asking for 8 samples where the card has at most 4 gives 4.
    target.m_SampleCount = std::min(samples, most);
    // With several samples this frame only receives the finished picture, and m_Frame stays 0,
    // which tells Wake to make the one that is drawn into. Otherwise it is drawn into directly.
    const unsigned plain = MakeFrame(target.m_Texture, GL_COLOR_ATTACHMENT0);
    (target.m_SampleCount > 1 ? target.m_ResolvedFrame : target.m_Frame) = plain;
    Wake(target);
    // Carries the cleared samples into the texture, which would otherwise still be undefined. The
    // new target stays bound, so a picture that was under way needs Begin again.
    End(target);
    return target;
}

// Builds the sampled frame again after Rest, but not its depth, for which AddDepth must be called
// anew. On a target that is awake it just clears the picture.
void GraphicsCard::Wake(sCardTarget& target)
{
    if (!target.m_Frame)
    {
        glGenFramebuffers(1, &target.m_Frame);
        glBindFramebuffer(GL_FRAMEBUFFER, target.m_Frame);
        target.m_Samples = MakeStorage(target.m_SampleCount, GL_SRGB8_ALPHA8, target.m_Width, target.m_Height, GL_COLOR_ATTACHMENT0);
    }
    // What the driver finds in its memory is no picture.
    Begin(target, {0, 0, target.m_Width, target.m_Height});
    constexpr float NOTHING[4] = {};
    Clear(NOTHING, false);
}

void GraphicsCard::AddDepth(sCardTarget& target)
{
    if (target.m_Depth)
        return;
    glBindFramebuffer(GL_FRAMEBUFFER, target.m_Frame);
    // All parts of a frame must have the same number of samples, and a plain texture has 0, not 1.
    const int samples = target.m_SampleCount > 1 ? target.m_SampleCount : 0;
    target.m_Depth = MakeStorage(samples, GL_DEPTH_COMPONENT24, target.m_Width, target.m_Height, GL_DEPTH_ATTACHMENT);
    // Clear works on what is bound and within the scissor, so the whole target is begun first.
    Begin(target, {0, 0, target.m_Width, target.m_Height});
    Clear(nullptr, true);
}

void GraphicsCard::Rest(sCardTarget& target)
{
    // Without further samples it is drawn on the picture itself.
    if (!target.m_ResolvedFrame)
        return;
    // The samples are lost here, so End must have copied them into the texture before. The frame's
    // 0 is what makes Wake build it again.
    glDeleteFramebuffers(1, &target.m_Frame);
    target.m_Frame = 0;
    FreeStorage(target.m_Samples);
    FreeStorage(target.m_Depth);
}

sCardTarget GraphicsCard::MakeShadowTarget(int size)
{
    sCardTarget target{.m_Width = size, .m_Height = size};
    glGenTextures(1, &target.m_Texture);
    glActiveTexture(UPLOAD_UNIT);
    glBindTexture(GL_TEXTURE_2D, target.m_Texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT, GL_UNSIGNED_INT, nullptr);
    s_Card->m_Textures[target.m_Texture] = SizeOf(size, size);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    // A lookup yields the result of a comparison instead of a depth: 1 where the given depth is at
    // most the stored one, so nothing nearer to the light lies there.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);
    target.m_Frame = MakeFrame(target.m_Texture, GL_DEPTH_ATTACHMENT);
    // The frame has no colour part, and these two settings, which belong to the bound frame, say
    // that none is expected.
    glDrawBuffer(GL_NONE);
    glReadBuffer(GL_NONE);
    return target;
}

void GraphicsCard::FreeTarget(sCardTarget& target)
{
    if (s_Card)
    {
        glDeleteFramebuffers(1, &target.m_Frame);
        glDeleteFramebuffers(1, &target.m_ResolvedFrame);
        FreeStorage(target.m_Samples);
        FreeStorage(target.m_Depth);
        FreeTexture(target.m_Texture);
    }
    // All numbers are 0 again, so freeing it twice does nothing more.
    target = {};
}

void GraphicsCard::Begin(const sCardTarget& target, sPixelRect where)
{
    glBindFramebuffer(GL_FRAMEBUFFER, target.m_Frame);
    glViewport(where.m_X, where.m_Y, where.m_Width, where.m_Height);
    // The viewport doesn't limit a clear, but the scissor does. Without it, clearing one part
    // would wipe the rest of the target.
    glEnable(GL_SCISSOR_TEST);
    glScissor(where.m_X, where.m_Y, where.m_Width, where.m_Height);
}

void GraphicsCard::Clear(const float* colour, bool withDepth)
{
    // A clear obeys the write masks, so one left closed by the last mode would stop it. ApplyMode
    // puts the remembered mode back afterwards.
    glColorMask(true, true, true, true);
    glDepthMask(true);
    if (colour)
        glClearColor(colour[0], colour[1], colour[2], colour[3]);
    glClear((colour ? GL_COLOR_BUFFER_BIT : 0) | (withDepth ? GL_DEPTH_BUFFER_BIT : 0));
    ApplyMode(s_Card->m_Mode);
}

void GraphicsCard::End(const sCardTarget& target)
{
    if (!target.m_ResolvedFrame)
        return;
    // It may be needed in the middle of another picture, which goes on.
    int drawn = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &drawn);
    // Bringing samples together needs source and goal of the same size, hence the whole target
    // each time.
    CopyFrame(target.m_Frame, target.m_ResolvedFrame, target.m_Width, target.m_Height, {0, 0, target.m_Width, target.m_Height});
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, unsigned(drawn));
    // CopyFrame switched it off. Its rectangle is still the one from Begin.
    glEnable(GL_SCISSOR_TEST);
}

std::vector<std::uint32_t> GraphicsCard::Read(const sCardTarget& target, sPixelRect where)
{
    std::vector<std::uint32_t> pixels(std::size_t(where.m_Width) * std::size_t(where.m_Height));
    // Pixels can't be read from a frame with several samples, so the resolved one is taken, which
    // is as new as the last End. Binding it for reading leaves the drawing target alone.
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target.m_ResolvedFrame ? target.m_ResolvedFrame : target.m_Frame);
    glReadPixels(where.m_X, where.m_Y, where.m_Width, where.m_Height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return pixels;
}

void GraphicsCard::Present(const sCardTarget& target, sPixelRect where, int windowWidth, int windowHeight, Colour around)
{
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    // The window takes the bytes as they are.
    glDisable(GL_FRAMEBUFFER_SRGB);
    // A picture of 800 x 450 in a window of 800 x 600 leaves bars, which the whole-window clear
    // fills first. One that covers the window needs no clear.
    if (where.m_Width < windowWidth || where.m_Height < windowHeight)
    {
        glDisable(GL_SCISSOR_TEST);
        glClearColor(around.r, around.g, around.b, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    // Scaling isn't allowed while samples are brought together, so the resolved frame is the
    // source. Afterwards the window stays bound with the scissor off, until the next Begin sets
    // both.
    CopyFrame(target.m_ResolvedFrame ? target.m_ResolvedFrame : target.m_Frame, 0, target.m_Width, target.m_Height, where);
    glEnable(GL_FRAMEBUFFER_SRGB);
}

// Triangles

void GraphicsCard::SetMesh(unsigned& mesh, std::span<const sVertex> vertices, std::span<const std::uint32_t> indices)
{
    const bool isNew = !mesh;
    if (isNew)
    {
        glGenVertexArrays(1, &mesh);
        sBuffers& buffers = s_Card->m_Meshes[mesh];
        buffers.m_Layout = mesh;
        glGenBuffers(1, &buffers.m_Vertices);
        glGenBuffers(1, &buffers.m_Indices);
    }
    sBuffers& buffers = s_Card->m_Meshes.at(mesh);
    buffers.m_Size = vertices.size_bytes() + indices.size_bytes();
    // The binding of the index buffer is part of the layout. Were another mesh's layout still
    // bound, that mesh would get these indices.
    BindLayout(buffers.m_Layout);
    glBindBuffer(GL_ARRAY_BUFFER, buffers.m_Vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size_bytes()), vertices.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers.m_Indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size_bytes()), indices.data(), GL_STATIC_DRAW);
    // The layout remembers the buffers by number, so new contents, even of another size, need no
    // new description.
    if (!isNew)
        return;
    const auto describe = [](eInput input, int count, GLenum type, std::size_t offset)
    {
        glEnableVertexAttribArray(input);
        // Takes its data from the buffer bound to GL_ARRAY_BUFFER at this moment. Bytes are scaled
        // to 0 to 1, so 255 arrives as 1.
        glVertexAttribPointer(input, count, type, type == GL_UNSIGNED_BYTE, sizeof(sVertex), reinterpret_cast<const void*>(offset));
    };
    describe(POSITION, 3, GL_FLOAT, offsetof(sVertex, m_Position));
    describe(NORMAL, 3, GL_FLOAT, offsetof(sVertex, m_Normal));
    describe(UV, 2, GL_FLOAT, offsetof(sVertex, m_Uv));
    describe(UV2, 2, GL_FLOAT, offsetof(sVertex, m_Uv2));
    describe(COLOUR, 4, GL_UNSIGNED_BYTE, offsetof(sVertex, m_Colour));
    // Adding 0 turns the enumerators into integers, as the list needs one common type. Where these
    // inputs lie is set by each Draw.
    for (const unsigned input : {INSTANCE_ROWS + 0, INSTANCE_ROWS + 1, INSTANCE_ROWS + 2, INSTANCE_TINT + 0, INSTANCE_TRIM_TINT + 0})
    {
        glEnableVertexAttribArray(input);
        // Moves on once for each instance rather than for each corner.
        glVertexAttribDivisor(input, 1);
    }
}

void GraphicsCard::FreeMesh(unsigned& mesh)
{
    if (s_Card && mesh)
    {
        const sBuffers& buffers = s_Card->m_Meshes.at(mesh);
        glDeleteBuffers(1, &buffers.m_Vertices);
        glDeleteBuffers(1, &buffers.m_Indices);
        // Deleting a bound layout unbinds it in the driver but not in m_Layout. If the number were
        // then given out again, BindLayout would take the new layout for bound and skip it.
        BindLayout(0);
        glDeleteVertexArrays(1, &buffers.m_Layout);
        // Comes last, because buffers refers into this entry.
        s_Card->m_Meshes.erase(mesh);
    }
    mesh = 0;
}

void GraphicsCard::SetInstances(std::span<const sInstance> instances)
{
    glBindBuffer(GL_ARRAY_BUFFER, s_Card->m_Instances);
    // Replaces all earlier instances, yet draws that were already issued still use the old ones.
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(instances.size_bytes()), instances.data(), GL_STREAM_DRAW);
}

// Programs

unsigned GraphicsCard::MakeProgram(const std::string& vertexText, const std::string& fragmentText)
{
    const unsigned program = glCreateProgram();
    char errors[1000] = "";
    int isGood = true;
    for (const auto& [kind, text] : {std::pair(GL_VERTEX_SHADER, &vertexText), std::pair(GL_FRAGMENT_SHADER, &fragmentText)})
    {
        const unsigned part = glCreateShader(GLenum(kind));
        const char* const start = text->c_str();
        glShaderSource(part, 1, &start, nullptr);
        glCompileShader(part);
        int isCompiled = false;
        glGetShaderiv(part, GL_COMPILE_STATUS, &isCompiled);
        // Keeps the text of the first failure; the second shader is still compiled.
        if (!isCompiled && isGood)
            glGetShaderInfoLog(part, sizeof errors, nullptr, errors);
        isGood &= isCompiled;
        glAttachShader(program, part);
        // Only marks it: the shader lives on for as long as it is attached to the program.
        glDeleteShader(part);
    }
    // Places take effect when the program is linked, so they must be set before that.
    for (const auto& [input, name] : {std::pair(POSITION, "v_Position"), std::pair(NORMAL, "v_Normal"), std::pair(UV, "v_Uv"),
                                      std::pair(UV2, "v_Uv2"), std::pair(COLOUR, "v_Colour"), std::pair(INSTANCE_ROWS, "v_Rows"),
                                      std::pair(INSTANCE_TINT, "v_Tint"), std::pair(INSTANCE_TRIM_TINT, "v_TrimTint")})
        glBindAttribLocation(program, input, name);
    if (isGood)
    {
        glLinkProgram(program);
        glGetProgramiv(program, GL_LINK_STATUS, &isGood);
        if (!isGood)
            glGetProgramInfoLog(program, sizeof errors, nullptr, errors);
    }
    if (isGood)
        return program;
    LogError(std::string("the graphics driver refuses a shader: ") + errors);
    glDeleteProgram(program);
    return 0;
}

// Gives -1 for a name that the program doesn't use, and setting an input at -1 is silently
// ignored.
int GraphicsCard::FindInput(unsigned program, const char* name) { return glGetUniformLocation(program, name); }

void GraphicsCard::UseProgram(unsigned program)
{
    if (std::exchange(s_Card->m_Program, program) != program)
        glUseProgram(program);
}

// Applies to the program in use. The count picks the type, which must match the one in the shader:
// a vec3 takes exactly three numbers.
void GraphicsCard::SetInput(int place, std::span<const float> numbers)
{
    switch (numbers.size())
    {
    case 1:
        return glUniform1fv(place, 1, numbers.data());
    case 2:
        return glUniform2fv(place, 1, numbers.data());
    case 3:
        return glUniform3fv(place, 1, numbers.data());
    case 4:
        return glUniform4fv(place, 1, numbers.data());
    case 16:
        return glUniformMatrix4fv(place, 1, false, numbers.data());
    default:
        assert(false && "no shader takes so many numbers");
    }
}

void GraphicsCard::SetInputTexture(int place, int unit, unsigned texture)
{
    // The shader is told the unit, not the texture's number. Unit 15 is the one for uploads, so a
    // texture put there would be replaced by the next upload.
    glActiveTexture(GL_TEXTURE0 + GLenum(unit));
    glBindTexture(GL_TEXTURE_2D, texture);
    glUniform1i(place, unit);
}

void GraphicsCard::SetMode(sDrawMode mode)
{
    if (std::exchange(s_Card->m_Mode, mode) != mode)
        ApplyMode(mode);
}

void GraphicsCard::Draw(unsigned mesh, std::size_t firstIndex, std::size_t indexCount, std::size_t firstInstance, std::size_t instanceCount)
{
    BindLayout(s_Card->m_Meshes.at(mesh).m_Layout);
    // The descriptions below refer to the buffer bound now, and SetMesh may have left another one
    // there.
    glBindBuffer(GL_ARRAY_BUFFER, s_Card->m_Instances);
    const auto describe = [&](unsigned input, GLenum type, std::size_t offset)
    {
        // The first instance is reached by shifting the start: at 56 bytes each, instance 10
        // begins at byte 560. So these inputs are described anew for each draw.
        glVertexAttribPointer(input, 4, type, type == GL_UNSIGNED_BYTE, sizeof(sInstance),
                              reinterpret_cast<const void*>(firstInstance * sizeof(sInstance) + offset));
    };
    // Counts on m_Rows being the first member of sInstance; row 2 starts at byte 32.
    for (unsigned row = 0; row < 3; ++row)
        describe(INSTANCE_ROWS + row, GL_FLOAT, row * sizeof sInstance::m_Rows[0]);
    describe(INSTANCE_TINT, GL_UNSIGNED_BYTE, offsetof(sInstance, m_Tint));
    describe(INSTANCE_TRIM_TINT, GL_UNSIGNED_BYTE, offsetof(sInstance, m_TrimTint));
    // The start is in bytes: index 300 lies at byte 1200.
    glDrawElementsInstanced(GL_TRIANGLES, GLsizei(indexCount), GL_UNSIGNED_INT,
                            reinterpret_cast<const void*>(firstIndex * sizeof(std::uint32_t)), GLsizei(instanceCount));
    ++s_Card->m_DrawCalls;
}

int GraphicsCard::TakeDrawCalls() { return s_Card ? std::exchange(s_Card->m_DrawCalls, 0) : 0; }

// Adds up the sizes noted when things were made. The shared instance buffer isn't among them.
std::size_t GraphicsCard::HeldMemory()
{
    std::size_t size = 0;
    if (!s_Card)
        return size;
    for (const auto* const parts : {&s_Card->m_Textures, &s_Card->m_Storages})
        for (const auto& [part, bytes] : *parts)
            size += bytes;
    for (const auto& [mesh, buffers] : s_Card->m_Meshes)
        size += buffers.m_Size;
    return size;
}
}

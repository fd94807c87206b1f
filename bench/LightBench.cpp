// What it costs to draw the pictures that a child sees most.
#include "bench/Child.h"
#include "bench/Measure.h"
#include "bench/Memory.h"
#include "engine/render/GraphicsCard.h"
#include "engine/render/Painter.h"
#include "engine/render/Screen.h"
#include "window/Window.h"

#include <cstdlib>

namespace game
{
using namespace bench;

namespace
{
// A picture that stays the same: triangles whose every pixel asks a shadow map 16 times. What the game draws is measured in it, so that no
// limit depends on the machine.
class Yardstick
{
public:
    Yardstick()
    {
        m_Map = GraphicsCard::MakeShadowTarget(SIZE);
        m_Picture = GraphicsCard::MakeTarget(1280, 720, 4);
        m_Program = GraphicsCard::MakeProgram(VERTEX_TEXT, FRAGMENT_TEXT);
        std::vector<sVertex> vertices;
        std::vector<std::uint32_t> triangles;
        for (int y = 0; y < ROWS; ++y)
            for (int x = 0; x < COLUMNS; ++x)
                for (const auto& [right, up] :
                     {std::pair(0, 0), std::pair(0, 1), std::pair(1, 1), std::pair(0, 0), std::pair(1, 1), std::pair(1, 0)})
                {
                    triangles.push_back(std::uint32_t(vertices.size()));
                    vertices.push_back({.m_Position = {float(x + right) / COLUMNS, float(y + up) / ROWS, 0}});
                }
        GraphicsCard::SetMesh(m_Mesh, vertices, triangles);
        m_Count = triangles.size();
    }
    ~Yardstick()
    {
        GraphicsCard::FreeMesh(m_Mesh);
        GraphicsCard::FreeTarget(m_Picture);
        GraphicsCard::FreeTarget(m_Map);
    }

    void Draw() const
    {
        GraphicsCard::Begin(m_Map, {0, 0, SIZE, SIZE});
        GraphicsCard::Clear(nullptr, true);
        GraphicsCard::Begin(m_Picture, {0, 0, 1280, 720});
        GraphicsCard::UseProgram(m_Program);
        GraphicsCard::SetInputTexture(GraphicsCard::FindInput(m_Program, "map"), 0, m_Map.m_Texture);
        GraphicsCard::SetMode({.m_TestsDepth = false, .m_IsTwoSided = true});
        GraphicsCard::SetInstances(std::array<sInstance, 1>());
        GraphicsCard::Draw(m_Mesh, 0, m_Count, 0, 1);
        GraphicsCard::End(m_Picture);
        GraphicsCard::Read(m_Picture, {0, 0, 1, 1});
    }

private:
    static constexpr int SIZE = 1024, COLUMNS = 128, ROWS = 72;
    static constexpr const char *VERTEX_TEXT = R"(#version 330 core
in vec3 v_Position;
out vec2 place;

void main()
{
    place = v_Position.xy;
    gl_Position = vec4(v_Position.xy * 2 - 1, 0, 1);
}
)",
                                *FRAGMENT_TEXT = R"(#version 330 core
uniform sampler2DShadow map;
in vec2 place;
out vec4 result;

void main()
{
    float light = 0.0;
    for (int i = 0; i < 16; ++i)
        light += texture(map, vec3(place + vec2(i % 4, i / 4) * 0.001, 0.5));
    result = vec4(light / 16.0);
}
)";

    sCardTarget m_Map, m_Picture;
    unsigned m_Program = 0, m_Mesh = 0;
    std::size_t m_Count = 0;
};

// In turns, so that a busy moment of the machine meets both. Where the picture changes, it is another one each time.
void Compare(std::string_view name, double limit, const std::function<void()>& goOn = [] {})
{
    const Yardstick yardstick;
    const auto time = [](auto&& draw)
    {
        const double start = ThreadTime();
        draw();
        return ThreadTime() - start;
    };
    const auto draw = []
    {
        Screen::Draw();
        Screen::Picture()->Pixels();
    };
    draw();
    yardstick.Draw();
    const auto measure = [&]
    {
        goOn();
        draw();
        return time(draw) / time([&] { yardstick.Draw(); });
    };
    Report(name, Median(9, measure), "yardsticks", limit);
}
}

// The limits are half of what these pictures cost where each pixel asks both shadow maps 16 times.
MEASURE(Light)
{
    World world;
    // All of the drawing in this thread, whose time is taken.
    setenv("LP_NUM_THREADS", "0", true);
    Window window({.m_Width = 1280, .m_Height = 720, .m_IsOffscreen = true});
    Screen::SetFramesPerPicture(12);
    Child child(world, "Showcase2");
    child.Go("wait 0.1", "MAIN_MENU");
    Painter::SetQuality(1);
    child.Go(Child::OPEN_MENU, "MAIN_MENU");
    Compare("drawing the menu", 5.4);
    child.Go(Child::ENTER_LAYOUT, "GAME_SCENE");
    Compare("drawing the fullest layout", 5.3);
    child.Go("tap Engine1/Whole/Key\nwait 4", "GAME_SCENE");
    Compare("drawing a ride", 3.2, [&] { child.Go("wait 1", "GAME_SCENE"); });
}
}

/*
 * Judges a run of pictures by brightness alone. Look draws one small picture, averages the light
 * of sixteen fields for Flashes, and compares the contrast of the whole with that of the picture
 * before. What it remembers is carried from call to call, so one object has to see the pictures in
 * order, with times in seconds that never go back.
 */
#include "tests/app/Eyes.h"

#include "engine/render/Light.h"
#include "engine/render/Screen.h"

#include <algorithm>

namespace game
{
namespace
{
// Of 255.
int LightOf(const Colour32& pixel) { return (pixel.r * 3 + pixel.g * 6 + pixel.b) / 10; }
}

void Eyes::Look(double time, const std::string& screen)
{
    constexpr int WIDTH = 160, HEIGHT = 90;
    // Contrasts between the two are neither empty nor a full picture, so a slow fade to black is
    // not called sudden.
    constexpr int NOTHING = 6, SOMETHING = 60;
    constexpr double LONGEST_EMPTINESS = 0.6;
    // They take most of the time, and make no flashes.
    for (const Ref<Light>& light : Light::All())
        light->SetShadows(false);
    Screen::SetPictureSize(WIDTH, HEIGHT);
    Screen::Draw();
    const std::vector<Colour32> pixels = Screen::Picture()->Pixels();

    std::array<float, FIELDS * FIELDS> lights{};
    int darkest = 255, brightest = 0;
    for (int y = 0; y < HEIGHT; ++y)
        for (int x = 0; x < WIDTH; ++x)
        {
            const int light = LightOf(pixels[std::size_t(y * WIDTH + x)]);
            darkest = std::min(darkest, light);
            brightest = std::max(brightest, light);
            // Each pixel adds its share of the field's average. With x 100 and y 50, the row is
            // 200 / 90 = 2 and the column 400 / 160 = 2, so it goes to field 10. The row must be
            // divided before it is multiplied by FIELDS again.
            lights[std::size_t(y * FIELDS / HEIGHT * FIELDS + x * FIELDS / WIDTH)] += float(light) * FIELDS * FIELDS / (WIDTH * HEIGHT);
        }
    for (std::size_t i = 0; i < lights.size(); ++i)
        if (Flashes(m_Fields[i], lights[i], time))
            m_Complaints.insert(screen + " flashes");

    const int contrast = brightest - darkest;
    if (contrast > NOTHING)
        m_EmptySince = -1;
    else if (m_EmptySince < 0)
        m_EmptySince = time;
    if (contrast <= NOTHING && m_LastContrast >= SOMETHING)
        m_Complaints.insert(screen + " is suddenly empty");
    if (m_EmptySince >= 0 && time - m_EmptySince > LONGEST_EMPTINESS)
        m_Complaints.insert(screen + " stays empty");
    m_LastContrast = contrast;
}

// Two turns are a flash, when each is by a tenth of the light that there can be.
bool Eyes::Flashes(sField& field, float light, double time)
{
    constexpr float TENTH = 25.5f;
    constexpr std::size_t MOST_TURNS = 6;
    if (field.m_Turn < 0)
        field.m_Turn = light;
    // Positive while the light goes on in its direction, which only moves the turning point along.
    // After rising to 200, a fall to 180 is ignored, but one to 170 is a turn.
    const float change = field.m_IsRising ? light - field.m_Turn : field.m_Turn - light;
    if (change > 0)
        field.m_Turn = light;
    else if (-change > TENTH)
    {
        field.m_IsRising = !field.m_IsRising;
        field.m_Turn = light;
        field.m_Turns.push_back(time);
    }
    while (!field.m_Turns.empty() && field.m_Turns.front() < time - 1)
        field.m_Turns.pop_front();
    return field.m_Turns.size() > MOST_TURNS;
}
}

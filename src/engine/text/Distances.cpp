#include "engine/text/Distances.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{
constexpr float FAR = 1e10f;

// Finds for each place of a row the least of `squares[j] + (i - j)²`: the lowest of the parabolas that stand on the row
// (Felzenszwalb and Huttenlocher, "Distance Transforms of Sampled Functions").
class RowPass
{
public:
    explicit RowPass(int length) : m_Squares(std::size_t(length)), m_Feet(std::size_t(length)), m_Begins(std::size_t(length) + 1) {}

    void Run(float* row, int length, int step)
    {
        for (int i = 0; i < length; ++i)
            m_Squares[i] = row[i * step];
        int last = 0;
        m_Feet[0] = 0;
        m_Begins[0] = -FAR;
        m_Begins[1] = FAR;
        for (int i = 1; i < length; ++i)
        {
            float meeting;
            while ((meeting = Meeting(m_Feet[last], i)) <= m_Begins[last])
                --last;
            m_Feet[++last] = i;
            m_Begins[last] = meeting;
            m_Begins[last + 1] = FAR;
        }
        for (int i = 0, at = 0; i < length; ++i)
        {
            while (m_Begins[at + 1] < float(i))
                ++at;
            const float away = float(i - m_Feet[at]);
            row[i * step] = away * away + m_Squares[m_Feet[at]];
        }
    }

private:
    float Meeting(int i, int j) const { return (m_Squares[j] - m_Squares[i] + float(j * j - i * i)) / float(2 * (j - i)); }

    std::vector<float> m_Squares;
    std::vector<int> m_Feet;
    std::vector<float> m_Begins;
};

void FindSquares(std::vector<float>& squares, int width, int height)
{
    RowPass pass(std::max(width, height));
    for (int x = 0; x < width; ++x)
        pass.Run(&squares[x], height, width);
    for (int y = 0; y < height; ++y)
        pass.Run(&squares[y * width], width, 1);
}
}

std::vector<std::uint8_t> FindDistances(const std::vector<std::uint8_t>& covered, int width, int height, int spread)
{
    // From each pixel to the shape, and to what is around it. The edge runs through a pixel that is partly covered.
    std::vector<float> outside(covered.size()), inside(covered.size());
    for (std::size_t i = 0; i < covered.size(); ++i)
    {
        const float beyond = 0.5f - float(covered[i]) / 255;
        outside[i] = covered[i] == 0 ? FAR : std::max(beyond, 0.0f) * std::max(beyond, 0.0f);
        inside[i] = covered[i] == 255 ? FAR : std::max(-beyond, 0.0f) * std::max(-beyond, 0.0f);
    }
    FindSquares(outside, width, height);
    FindSquares(inside, width, height);

    std::vector<std::uint8_t> distances(covered.size());
    for (std::size_t i = 0; i < covered.size(); ++i)
    {
        const float distance = std::sqrt(inside[i]) - std::sqrt(outside[i]);
        distances[i] = std::uint8_t(std::clamp(127.5f + distance * 127.5f / float(spread), 0.0f, 255.0f));
    }
    return distances;
}
}

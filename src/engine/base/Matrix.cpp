/*
 * Builds matrices for placing and projecting, stored as columns, and inverts them. Both
 * projections look along positive z and take near to -1 and far to 1.
 */
#include "engine/base/Matrix.h"

#include "engine/base/Angles.h"

#include <utility>

namespace engine
{
// Scale works first, then rotation, then position. The 0 in w keeps directions from being moved.
Matrix Matrix::Placed(Vector3 position, Quaternion rotation, Vector3 scale)
{
    const auto column = [](Vector3 v, float w) { return Vector4{v.x, v.y, v.z, w}; };
    return {column(rotation * Vector3{scale.x, 0, 0}, 0), column(rotation * Vector3{0, scale.y, 0}, 0),
            column(rotation * Vector3{0, 0, scale.z}, 0), column(position, 1)};
}

Matrix Matrix::Perspective(float angle, float aspect, float near, float far)
{
    const float height = 1 / std::tan(ToRadians(angle) / 2);
    // With near 1 and far 3, depth is 2 and the offset -3: z = 1 gives -1 / 1, z = 3 gives 3 / 3.
    const float depth = (far + near) / (far - near);
    return {{height / aspect, 0, 0, 0}, {0, height, 0, 0}, {0, 0, depth, 1}, {0, 0, -near * (depth + 1), 0}};
}

Matrix Matrix::Orthographic(float halfHeight, float aspect, float near, float far)
{
    return {{1 / (halfHeight * aspect), 0, 0, 0},
            {0, 1 / halfHeight, 0, 0},
            {0, 0, 2 / (far - near), 0},
            {0, 0, -(far + near) / (far - near), 1}};
}

// The matrix must be invertible; a scale of 0 leaves no pivot to divide by.
Matrix Matrix::Inverse() const
{
    // By elimination, in double: screen points are led back through near planes a thousandth of the far one away.
    double rows[4][8] = {};
    const Vector4* const columns[] = {&m_X, &m_Y, &m_Z, &m_W};
    for (int i = 0; i < 4; ++i)
    {
        rows[0][i] = columns[i]->x, rows[1][i] = columns[i]->y, rows[2][i] = columns[i]->z, rows[3][i] = columns[i]->w;
        rows[i][4 + i] = 1;
    }
    for (int i = 0; i < 4; ++i)
    {
        // The largest entry becomes the pivot, as the one on the diagonal may be 0 or tiny.
        int largest = i;
        for (int j = i + 1; j < 4; ++j)
            if (std::abs(rows[j][i]) > std::abs(rows[largest][i]))
                largest = j;
        std::swap(rows[i], rows[largest]);
        const double pivot = rows[i][i];
        for (double& value : rows[i])
            value /= pivot;
        // factor is copied first, because the loop changes rows[j][i] itself.
        for (int j = 0; j < 4; ++j)
            if (const double factor = rows[j][i]; j != i)
                for (int k = 0; k < 8; ++k)
                    rows[j][k] -= factor * rows[i][k];
    }
    const auto column = [&](int k) { return Vector4{float(rows[0][k]), float(rows[1][k]), float(rows[2][k]), float(rows[3][k])}; };
    // The left half is now the identity, and the right half the inverse.
    return {column(4), column(5), column(6), column(7)};
}
}

#pragma once

#include "engine/Engine.h"

namespace game
{
// A named way through a scene, as a list of places.
class TweenPath : public Component
{
    ENGINE_CLASS(TweenPath, Component)

public:
    const std::vector<Vector3>& PathPoints() const { return m_PathPoints; }
    void SetPathPoints(std::vector<Vector3> points) { m_PathPoints = std::move(points); }
    const std::string& PathName() const { return m_PathName; }
    void SetPathName(std::string name) { m_PathName = std::move(name); }
    // Whether the places move with the object.
    bool IsLocal() const { return m_IsLocal; }
    void SetLocal(bool isLocal) { m_IsLocal = isLocal; }

    std::vector<Vector3> GetWorldSpaceNodes() const;

private:
    std::vector<Vector3> m_PathPoints;
    bool m_IsLocal = false;
    std::string m_PathName;
};
}

#pragma once

#include "engine/Engine.h"

namespace game
{
// A booklet in the main menu, with the plan of a layout to rebuild.
class Booklet : public Component
{
    ENGINE_CLASS(Booklet, Component)

public:
    void InitBooklet(std::string packId, int level)
    {
        m_PackId = std::move(packId);
        m_Level = level;
    }
    // Such as "COUNTRYSIDE_Blueprint1".
    std::string BlueprintId() const { return m_PackId + "_Blueprint" + std::to_string(m_Level); }
    void Open([[maybe_unused]] bool instantly) { m_IsOpen = true; }
    void Close() { m_IsOpen = false; }
    bool IsOpen() const { return m_IsOpen; }
    void GenerateBuildMode() {}
    void OnPlayButtonFire() {}

private:
    std::string m_PackId;
    int m_Level = 1;
    bool m_IsOpen = false;
};
}

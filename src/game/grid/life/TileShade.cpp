#include "game/grid/life/TileShade.h"

#include "engine/render/MeshRenderer.h"
#include "game/grid/pieces/GridObject.h"

namespace game
{
ENGINE_FIELDS(TileShade, m_Light)

namespace
{
// Less of each colour alike, which leaves them as fresh as they are.
constexpr float DARKER = 16 / 255.0f;
}

void TileShade::OnCreate()
{
    m_Ground = Get<MeshRenderer>();
    if (m_Light.a == 0)
        m_Light = m_Ground->Tint();
}

void TileShade::OnLateFrame()
{
    Owner()->Placement();
    if (std::exchange(m_Version, Owner()->PlacementVersion()) == Owner()->PlacementVersion())
        return;
    const float less = IsDark() ? DARKER : 0;
    m_Ground->SetTint({m_Light.r - less, m_Light.g - less, m_Light.b - less, m_Light.a});
}

// Pieces lie beside each other in their layout, tile by tile.
bool TileShade::IsDark() const
{
    const Ref<GridObject> piece = Owner()->GetAbove<GridObject>();
    const Ref<SceneObject> layout = piece ? piece->Owner()->Parent() : Ref<SceneObject>();
    if (!layout)
        return false;
    const Vector3 place = layout->ToLocal(Owner()->Position());
    return (int(std::lround(place.x)) + int(std::lround(place.z))) % 2 != 0;
}
}

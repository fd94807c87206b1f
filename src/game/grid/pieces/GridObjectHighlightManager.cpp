/*
 * Keeps a fixed stock of highlights, made once in OnCreate, and lends them out by asking each
 * whether it is in use; nothing else records who has which. Every frame that isn't paused passes
 * the two colours on to all of them, lent or not. The manager registers itself as the current one
 * on creation, and that is how callers reach it.
 */
#include "game/grid/pieces/GridObjectHighlightManager.h"

#include "core/time/PauseManager.h"
#include "game/grid/pieces/GridObjectHighlight.h"

namespace game
{
ENGINE_FIELDS(GridObjectHighlightManager, m_CorrectColor, m_WrongColor, m_RedMaterial, m_TerrainRedMaterial)

namespace
{
PerRun<Ref<GridObjectHighlightManager>> s_Current;
}

Ref<GridObjectHighlightManager> GridObjectHighlightManager::Current() { return *s_Current; }
void GridObjectHighlightManager::SetCurrent(Ref<GridObjectHighlightManager> manager) { *s_Current = manager; }

void GridObjectHighlightManager::OnCreate()
{
    SetCurrent(this);
    const auto original = Load<GridObjectHighlight>(HIGHLIGHT_TEMPLATE_PATH);
    // The manager stays registered without the template. Its list is then empty, so StartHighlight
    // returns none and the loops do nothing.
    if (!original)
        return LogError("Carried pieces have no highlight: there is no \"" + std::string(HIGHLIGHT_TEMPLATE_PATH) + "\"");
    for (int i = 0; i < HIGHLIGHT_COUNT; ++i)
    {
        m_GridObjectsHighLight.push_back(Instantiate(original, Owner()));
        m_GridObjectsHighLight.back()->Initialize();
    }
}

void GridObjectHighlightManager::OnFrame()
{
    if (PauseManager::IsPaused())
        return;
    for (const Ref<GridObjectHighlight>& highlight : m_GridObjectsHighLight)
        if (highlight)
            highlight->UpdateHighlightColor(m_CorrectColor, m_WrongColor);
}

void GridObjectHighlightManager::OnDestroy()
{
    m_GridObjectsHighLight.clear();
    // Another manager may have registered itself in the meantime, and that one has to stay.
    if (Current() == Ref<GridObjectHighlightManager>(this))
        SetCurrent(nullptr);
}

Ref<GridObjectHighlight> GridObjectHighlightManager::StartHighlight(Ref<BoardPiece> gridObject)
{
    for (const Ref<GridObjectHighlight>& highlight : m_GridObjectsHighLight)
        if (highlight && !highlight->IsBeingUsed())
        {
            highlight->StartHighlight(gridObject);
            return highlight;
        }
    return {};
}

void GridObjectHighlightManager::StopHighlight(Ref<BoardPiece> gridObject)
{
    // A piece that got no highlight, because all were lent, matches nothing here and the call ends
    // quietly.
    for (const Ref<GridObjectHighlight>& highlight : m_GridObjectsHighLight)
        if (highlight && highlight->IsBeingUsed() && highlight->AssociatedGridObject() == gridObject)
            return highlight->StopHighlight(Owner());
}
}

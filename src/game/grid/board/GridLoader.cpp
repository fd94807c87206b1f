/*
 * Takes the calls for loading, clearing and saving a board with empty bodies: saving answers true,
 * and destruction is passed on to SubjectObserver.
 */
#include "game/grid/board/GridLoader.h"

#include "game/builder/BuilderMode.h"

namespace game
{
ENGINE_FIELDS(GridLoader, m_BuilderMode)

// Reading and writing come with the trains.
void GridLoader::LoadGrid(bool, bool, bool, const std::string&) {}
void GridLoader::LoadEmptyGrid() {}
void GridLoader::ClearGrid(bool) {}
bool GridLoader::SaveGrid(bool) { return true; }
void GridLoader::OnNotify(Ref<ISubject>, const Value&) {}
void GridLoader::OnDestroy() { SubjectObserver::OnDestroy(); }
}

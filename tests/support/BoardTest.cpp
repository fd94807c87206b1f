/*
 * Builds on a board with a finger. TakeOutOfTray() begins a touch, CarryTo() moves it and LetGo()
 * ends it; all three share m_Finger and hand it straight to the piece, so they belong in this
 * order. Drag() goes through a touch script on the screen instead.
 */
#include "tests/support/BoardTest.h"

#include "game/catalogue/CollectionData.h"
#include "game/grid/pieces/BuilderItemLoader.h"

namespace game
{
Ref<GridObject> BoardTest::TakeOutOfTray(const std::string& id)
{
    // An engine is recognised by its id alone, and only engines are set up as trains below.
    const bool isEngine = MemberNamed<eEngineId>(id).has_value();
    const std::string folder = isEngine ? Global::TrainData::BASE_TRAIN_PATH : CollectionData::GetTemplatePathForItem(id);
    const Ref<GridObject> piece = BuilderItemLoader::LoadGridObject(id, folder);
    piece->SetBoard(Layout());
    piece->SetInDraggingMode(true, true, false);
    if (isEngine)
        Cast<GridObjectVehicle>(piece)->InitializeTrain(id);
    m_Finger.m_Position = {300, 40};
    piece->OnTouchBegan(m_Finger);
    return piece;
}

void BoardTest::CarryTo(Ref<GridObject> piece, Vector3 place)
{
    m_Finger.m_Position = OnScreen(place);
    piece->OnTouchMoved(m_Finger);
    Run(1);
}

void BoardTest::LetGo(Ref<GridObject> piece)
{
    piece->OnTouchEnded(m_Finger);
    Run(2);
}

Ref<GridObject> BoardTest::Drop(const std::string& id, Vector3 place)
{
    const Ref<GridObject> piece = TakeOutOfTray(id);
    CarryTo(piece, place);
    LetGo(piece);
    return piece;
}

void BoardTest::Drag(Vector2 from, Vector2 to)
{
    Touch("drag " + Text(from) + " to " + Text(to) + " in 0.5");
    Run(2);
}

std::string BoardTest::Text(Vector2 point)
{
    // Rounded rather than cut off: 639.6 becomes 640, not 639.
    return std::to_string(int(std::lround(point.x))) + " " + std::to_string(int(std::lround(point.y)));
}
}

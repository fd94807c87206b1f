#pragma once

#include "game/track/CustomTrackPath.h"
#include "game/track/TrackController.h"
#include "game/track/TrackPieceComponent.h"
#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/Wagon.h"
#include "tests/support/GameTest.h"

namespace game
{
// Track that lies in the world without a board, and trains on it: no grid, no stunts, only driving.
class TrackTest : public GameTest
{
protected:
    static constexpr float FRAME = 1 / 60.0f;

    TrackTest()
    {
        PhysicsController::SetPhysicsEnabled(true);
        m_Trains = Instantiate(Load<TrainController>("Railway/Trains"));
    }

    // The ways of a piece, with its first tile here.
    Ref<TrackPiece> Place(const std::string& id, Vector3 position)
    {
        return InstantiateAt(Load<SceneObject>("Prefabs/Track/" + id), position)->Get<TrackPiece>();
    }
    // Joins all ends that lie at one place, as pieces on a board do by themselves.
    void JoinAll()
    {
        const std::vector<Ref<TrackAnchor>> anchors = FindAll<TrackAnchor>();
        for (const Ref<TrackAnchor>& one : anchors)
            for (const Ref<TrackAnchor>& other : anchors)
                if (one->Owner()->Parent() != other->Owner()->Parent() && one->Owner()->Position() == other->Owner()->Position())
                    TrackPiece::AssignPathAnchors(*one, *other);
    }
    static Ref<TrackPath> PathOf(Ref<TrackPiece> piece, std::string_view name = "Track")
    {
        return piece->Owner()->Child(name)->Get<TrackPath>();
    }
    static Ref<TrackAnchor> EndOf(Ref<TrackPiece> piece, std::string_view edge) { return piece->Owner()->Child(edge)->Get<TrackAnchor>(); }

    // Every way that there is, by its template.
    static std::vector<std::string> AllPieces()
    {
        std::vector<std::string> ids;
        for (const Ref<TrackPiece>& piece : LoadAll<TrackPiece>("Prefabs/Track/"))
            ids.push_back(piece->Owner()->Name());
        return ids;
    }

    // Looking out of the piece or into it, at a place of its way.
    template <class T>
    Ref<T> PutOn(Ref<TrackPath> path, float ratio, bool isTowardEnd = true)
    {
        const char* const name =
            std::is_same_v<T, Engine> ? "Prefabs/GridObjects/Trains/BaseTrain" : "Prefabs/GridObjects/Wagons/BaseWagon";
        const Ref<T> car = Instantiate(Load<T>(name));
        const Vector3 forward = path->Owner()->DirectionToWorld(path->GetLocalForward(ratio));
        car->Owner()->SetForward(isTowardEnd ? forward : -forward);
        car->InitPosition(path, path->GetPointOnPath(ratio));
        car->SetState(eTrainState::DRIVING, false);
        m_Trains->AddTrain(car);
        m_Trains->AddTrainOnGrid(car);
        return car;
    }
    // An engine and so many wagons behind it.
    std::vector<Ref<BasicTrain>> PutTrainOn(Ref<TrackPath> path, float ratio, bool isTowardEnd, int wagons)
    {
        std::vector<Ref<BasicTrain>> cars{PutOn<Engine>(path, ratio, isTowardEnd)};
        for (int i = 0; i < wagons; ++i)
        {
            const Ref<Wagon> wagon = PutOn<Wagon>(path, ratio, isTowardEnd);
            EXPECT_TRUE(cars.back()->RearTrainCoupler()->AttachTrain(wagon, true));
            cars.push_back(wagon);
        }
        cars[0]->UpdateTrainStatus();
        return cars;
    }

    void Go() { m_Trains->SetTargetSpeed(TrainController::GO_SPEED); }

    Ref<TrainController> m_Trains;
};
}

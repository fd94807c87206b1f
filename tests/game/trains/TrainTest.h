/*
 * Sets cars straight onto a track path and registers them with a train controller loaded for the
 * test, since there is no board to do either. PutOn places one car, and PutTrainOn builds a chain
 * from such cars by coupling each to the rear of the one before.
 */
#pragma once

#include "game/trains/contacts/PhysicsController.h"
#include "game/trains/driving/Engine.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/TrainCoupler.h"
#include "game/trains/driving/Wagon.h"
#include "tests/game/track/TrackTest.h"

namespace game
{
// Trains on track without a board: no grid, no stunts, only driving.
class TrainTest : public TrackTest
{
protected:
    static constexpr float FRAME = 1 / 60.0f;

    TrainTest()
    {
        PhysicsController::SetPhysicsEnabled(true);
        m_Trains = Instantiate(Load<TrainController>("Railway/Trains"));
    }

    // Looking out of the piece or into it, at a place of its way.
    template <class T>
    Ref<T> PutOn(Ref<TrackPath> path, float ratio, bool isTowardEnd = true)
    {
        const char* const name =
            std::is_same_v<T, Engine> ? "Prefabs/GridObjects/Trains/BaseTrain" : "Prefabs/GridObjects/Wagons/BaseWagon";
        const Ref<T> car = Instantiate(Load<T>(name));
        // The path gives its direction in local terms. It has to be turned into the world's, or a
        // rotated piece would send the car the wrong way.
        const Vector3 forward = path->Owner()->DirectionToWorld(path->GetLocalForward(ratio));
        car->Owner()->SetForward(isTowardEnd ? forward : -forward);
        car->InitPosition(path, path->GetPointOnPath(ratio));
        car->SetState(eTrainState::DRIVING, false);
        // Without a board the car must be entered by hand, both as a train and as one on the grid.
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
            // Wagons start at the engine's own place and order comes from coupling.
            const Ref<Wagon> wagon = PutOn<Wagon>(path, ratio, isTowardEnd);
            EXPECT_TRUE(cars.back()->RearTrainCoupler()->AttachTrain(wagon, true));
            cars.push_back(wagon);
        }
        cars[0]->UpdateTrainStatus();
        return cars;
    }

    Ref<TrainController> m_Trains;
};
}

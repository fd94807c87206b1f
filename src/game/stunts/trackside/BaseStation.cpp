/*
 * Keeps one hidden wagon in reserve and offers it to a train that crosses the marker. The wagon is
 * made when the station is placed, or at the crossing if it is missing by then. Once it is
 * coupled, the station handler records it, and as long as the handler reports a wagon for this
 * station, no other is given. OnWagonGiven must then be called, since a wagon still held here is
 * destroyed with the station.
 */
#include "game/stunts/trackside/BaseStation.h"

#include "audio/PlaySound.h"
#include "core/extensions/DictionaryExtensions.h"
#include "engine/base/Enum.h"
#include "engine/base/Random.h"
#include "game/grid/board/Board.h"
#include "game/grid/pieces/effects/PopUp.h"
#include "game/stunts/trackside/StationCraftLoader.h"
#include "game/stunts/trackside/StationHandler.h"
#include "game/trains/driving/GridObjectVehicle.h"
#include "game/trains/driving/TrainController.h"
#include "game/trains/driving/Wagon.h"
#include "game/trains/driving/WagonSpawner.h"
#include "ui/flow/FlowManager.h"
#include "ui/flow/View.h"

#include <numeric>

namespace game
{
ENGINE_FIELDS(BaseStation, m_Sound, m_TrackEvent, m_StationCraftLoader, m_Wagons, m_OnWagonCreationParticles)

namespace
{
std::string_view CurrentViewKey()
{
    // Without a manager or a view the key is empty, and so matches no screen.
    const Ref<View> view = FlowManager::IsInstanceNull() ? Ref<View>() : FlowManager::Instance()->CurrentView();
    return view ? std::string_view(view->Key()) : std::string_view();
}
}

// Looked up through the board at each call and not kept. It may be null, so every caller tests it.
Ref<StationHandler> BaseStation::Handler() const
{
    const Ref<GridObject> object = GetGridObject();
    return Board::PartOf<StationHandler>(object ? object->GetBoard() : nullptr);
}

void BaseStation::Initialize() { CallOnEachCar({m_TrackEvent}, &BaseStation::OnTrainEnter); }

void BaseStation::OnStart()
{
    Super::OnStart();
    if (const auto handler = Handler())
        handler->AddStation(this);
    // An id that is already set stays, so the craft on show and the wagon made later are the same.
    if (m_StationCraftId.empty())
        m_StationCraftId = GetWagon();
    if (m_StationCraftLoader && !GetGridObject()->IsInGhostState())
        m_StationCraftLoader->SetCraft(bool(GetGridObject()->AssociatedTile()), m_StationCraftId);

    // Showcases put nothing down, and yet the train is to get its wagon.
    if (CurrentViewKey() == "INTRO_BUILDER_SHOW_CASE" ||
        (!FlowManager::IsInstanceNull() && FlowManager::Instance()->LastActiveViewKey == "COLLECTION"))
        PrepareWagon();
}

void BaseStation::OnDestroy()
{
    if (const auto handler = Handler())
    {
        // A wagon runs on without its station, but nobody clears the stage of the collection.
        if (const Ref<BasicTrain> given = handler->WagonOf(this); given && CurrentViewKey() == "COLLECTION")
            Destroy(given->Owner());
        // Comes after WagonOf, which needs the station still known.
        handler->RemoveStation(this);
    }
    // Destroys only a wagon still in reserve; one that was given has left m_WagonInstance already.
    ResetStation();
    Super::OnDestroy();
}

void BaseStation::OnGridObjectPlaced(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectPlaced(gridHandler);
    m_IsActif = true;
    const auto handler = Handler();
    // A station put back while its wagon is still about gets neither a craft nor a second wagon.
    // With no handler, none counts as given.
    const bool hasGivenWagon = handler && handler->WagonExistsForStation(this);
    if (m_StationCraftLoader && !m_StationCraftId.empty() && !hasGivenWagon)
        m_StationCraftLoader->OnGridObjectAttachedToGrid();
    if (!hasGivenWagon)
        PrepareWagon();
}

void BaseStation::OnGridObjectRemoved(Ref<GridHandler> gridHandler)
{
    Super::OnGridObjectRemoved(gridHandler);
    // The reserve wagon is kept, but HasWagonFor now turns every train away.
    m_IsActif = false;
    if (m_StationCraftLoader)
        m_StationCraftLoader->OnGridObjectRemovedFromGrid();
}

void BaseStation::ScalePunchGhostVisuals() { PopUp(m_AutoLoadedVisuals); }

// The wagon

void BaseStation::PrepareWagon()
{
    if (!m_WagonInstance)
        CreateWagon();
}

// Overwrites m_WagonInstance without destroying what it held, so it must be empty: PrepareWagon
// tests for that, and ResetCraft clears it first.
void BaseStation::CreateWagon()
{
    if (m_StationCraftId.empty())
        m_StationCraftId = GetWagon();
    m_WagonInstance = WagonSpawner::CreateWagon(GetGridObject()->GetBoard(), m_StationCraftId, Owner()->Position(), {});
    // SpawnWagon takes an active wagon as the sign that a train has coupled it, so it must start
    // out inactive.
    m_WagonInstance->Owner()->SetActive(false);
}

void BaseStation::ResetStation()
{
    // The member is emptied before the wagon is destroyed, so PrepareWagon will make a new one.
    if (m_WagonInstance)
        Destroy(std::exchange(m_WagonInstance, {})->Owner());
}

void BaseStation::ResetCraft(bool spawnWagon)
{
    ResetStation();
    // Without a craft to show, the old id stays, and the next PrepareWagon makes a wagon of the
    // same kind.
    if (!m_StationCraftLoader)
        return;
    m_StationCraftId = GetWagon();
    m_StationCraftLoader->SetCraft(bool(GetGridObject()->AssociatedTile()), m_StationCraftId);
    if (spawnWagon)
        CreateWagon();
}

void BaseStation::OnWagonGiven()
{
    // Lets go of the wagon without destroying it: it runs with the train now.
    m_WagonInstance = nullptr;
    if (m_StationCraftLoader)
        m_StationCraftLoader->ShrinkCraft();
}

// Each wagon has its share of the whole.
std::string BaseStation::GetWagon() const
{
    const auto add = [](float sum, const auto& wagon) { return sum + wagon.second; };
    // With weights 1 and 3, a number from 0 to 4 is drawn. At 2.5, taking off 1 leaves 1.5, and
    // taking off 3 goes below zero, so the second is chosen. The sum starts at 0.0f because an int
    // would lose the fractions.
    float drawn = GlobalRandom().Float(0, std::accumulate(m_Wagons.begin(), m_Wagons.end(), 0.0f, add));
    for (const auto& [id, weight] : m_Wagons)
        if ((drawn -= weight) <= 0)
            return std::string(NameOf(id));
    // Rounding may leave a trace above zero after the last weight; the last wagon then gets it.
    // m_Wagons must not be empty.
    return std::string(NameOf(m_Wagons.rbegin()->first));
}

// Trains

void BaseStation::OnTrainEnter(Ref<BasicTrain> train)
{
    // Tested first, so that a train which is refused causes no wagon to be made.
    if (!HasWagonFor(*train))
        return;
    // A change of screens may have taken it away.
    PrepareWagon();
    SpawnWagon(train);
    PlaySounds(train);
}

bool BaseStation::HasWagonFor(BasicTrain& train) const
{
    if (!m_IsActif || !train.CanAttachTrain() || train.CurrentState() != eTrainState::DRIVING)
        return false;
    const Ref<TrainController> trains = train.GetController();
    // The limit counts as full: at exactly MOST_WAGONS_ON_GRID, no more are given. A train without
    // a controller gets none either.
    if (!trains || trains->NumbreWagonOnGrid() >= MOST_WAGONS_ON_GRID)
        return false;
    const auto handler = Handler();
    return !handler || !handler->WagonExistsForStation(const_cast<BaseStation*>(this));
}

void BaseStation::SpawnWagon(Ref<BasicTrain> train)
{
    // Held in a local because m_WagonInstance may be cleared by OnWagonGiven while the train is
    // told, and the wagon is still needed below.
    const Ref<BasicTrain> wagon = m_WagonInstance;
    Tell(train, Events::STATION_TRIGGER, Ref<GridObjectComponent>(this), m_StationCraftId, wagon);
    // Until a train couples it, it waits unseen.
    if (!wagon->Owner()->IsActive())
        return;
    // Recorded only after coupling, so a wagon nobody took stays on offer for the next train.
    if (const Ref<StationHandler> handler = Handler())
        handler->AddWagon(this, wagon);
    PlayOnWagonCreationParticles();
}

void BaseStation::PlayOnWagonCreationParticles()
{
    for (const Ref<ParticleSystem>& particles : m_OnWagonCreationParticles)
        particles->Play();
}

void BaseStation::PlaySounds(Ref<BasicTrain> train)
{
    if (!m_Sound.empty())
        PlaySoundAt(this, m_Sound);
    // A wagon that crosses sets off the station's own sound at most.
    if (!Cast<Wagon>(train))
        Start(PlayWagonSound());
}

Routine BaseStation::PlayWagonSound()
{
    // Puts this sound half a second behind the station's own.
    co_yield Seconds(0.5f);
    PlaySoundAt(this, "QVBX_Drive_NewWagon");
}
}

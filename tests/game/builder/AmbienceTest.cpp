/*
 * Checks how light, weather, sky and flying objects of a layout in the game scene follow what is
 * done on the board. The fixture initializes the layout, and the tests then act on the ambience
 * controller itself or drop grounds and levers as a player would. Changes of light take time: a
 * short Run stops in the middle of one and a long Run lets it finish. Colours are therefore
 * compared with others measured earlier in the same test, and not with fixed values.
 */
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "game/builder/ToolProvider.h"
#include "game/builder/ambience/AerialObjectsController.h"
#include "game/builder/ambience/AmbienceController.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/PlayState.h"
#include "game/grid/weather/Weather.h"
#include "game/grid/weather/WeatherController.h"
#include "game/scene/hud/GameUIController.h"
#include "game/stunts/rides/NightTimeSwitch.h"
#include "persistence/saving/SaveManager.h"
#include "tests/support/BoardTest.h"

namespace game
{
namespace
{
using eLightType = AmbienceController::eLightType;

// A layout in the game scene, with its sky and all that moves in it.
class AmbienceTest : public BoardTest
{
protected:
    // The flag is saved before the layout is initialized, so whatever reads it on the way finds it
    // set. The short Run at the end lets the scene settle before a test measures anything.
    AmbienceTest()
    {
        SaveManager::Instance()->Save(GameConstants::FTUX_COMPLETED_KEY, true);
        Layout()->InitializeForGameScene(false, 0);
        m_Sky = Layout()->GetAmbienceController();
        m_Sky->InitializeDelegates();
        Run(2);
    }
    // A global colour of the materials, so it tells the state of the light without a look at any
    // one object.
    static Colour GroundLight() { return Material::GetGlobalColour("_NightColor"); }
    int Raining()
    {
        // Adds up booleans, so each weather whose particles play counts as 1 and a resting one as
        // 0. A weather without a particle system below its owner would break this, as the result
        // is used unchecked.
        int count = 0;
        for (const Ref<Weather>& weather : Layout()->Owner()->GetAllBelow<Weather>())
            count += weather->Owner()->GetBelow<ParticleSystem>()->IsPlaying();
        return count;
    }

    Ref<GameUIController> m_Hud = ToolProvider::GetGameUIController();
    Ref<AmbienceController> m_Sky;
};
}

TEST_F(AmbienceTest, ALeverTurnsDayIntoNightSoftly)
{
    const Colour day = GroundLight();
    m_Sky->Switch();
    Run(2);
    const Colour dusk = GroundLight();
    EXPECT_LT(dusk.r, day.r);
    // Comes while the first change is still under way and has to be ignored. The light type is
    // NIGHT from the start of that change, so a second switch that was obeyed would show as DAY.
    m_Sky->Switch();
    EXPECT_EQ(m_Sky->CurrentLightType(), eLightType::NIGHT) << "one change at a time";
    Run(20);
    const Colour night = GroundLight();
    EXPECT_LT(night.r, dusk.r);

    // In the middle of a change, too, everything can be day again at once.
    m_Sky->Switch();
    Run(2);
    m_Sky->SetToLightInstantly(eLightType::DAY);
    EXPECT_EQ(GroundLight(), day);
    // The change that was cut short must not go on afterwards and darken the ground again.
    Run(20);
    EXPECT_EQ(GroundLight(), day);
}

TEST_F(AmbienceTest, TheLeverByTheTrackMakesNightAsItIsPutDownAndDayUnderATap)
{
    const Ref<GridObject> lever = Drop("NightTimeSwitchVertical", 3, 2);
    // Lets the change to night finish. A switch during a change is ignored, so an earlier tap
    // would do nothing.
    Run(20);
    EXPECT_EQ(m_Sky->CurrentLightType(), eLightType::NIGHT);
    Tap(lever);
    Run(20);
    EXPECT_EQ(m_Sky->CurrentLightType(), eLightType::DAY);
}

TEST_F(AmbienceTest, EachWorldHasItsOwnLight)
{
    const Ref<Light> sun = m_Sky->Owner()->GetBelow<Light>();
    const Colour before = sun->GetColour();
    Drop("WhiteSnow", 1, 1);
    // Stops in the middle of the change: red has to lie between its first value and that of
    // winter, while blue ends as it began.
    Run(5);
    const Colour between = sun->GetColour();
    EXPECT_LT(between.r, before.r);
    Run(30);
    const Colour winter = sun->GetColour();
    EXPECT_LT(winter.r, between.r);
    EXPECT_FLOAT_EQ(winter.b, before.b);
    // By night as well.
    m_Sky->Switch();
    Run(20);
    m_Sky->Switch();
    Run(20);
    EXPECT_EQ(sun->GetColour(), winter);
}

TEST_F(AmbienceTest, AnEngineLightsItsWayByNight)
{
    LayStraight(2);
    const Ref<Light> lamp = PutEngine("CHUFFO_CLASSIC", Above(1, 2))->Owner()->GetBelow<Light>(true);
    Run(2);
    EXPECT_FALSE(lamp->IsEnabled());
    m_Sky->SetToLightInstantly(eLightType::NIGHT);
    Run(2);
    EXPECT_TRUE(lamp->IsEnabled());
    // The mask holds one bit for each layer, so a common bit means that the lamp shines on that
    // layer.
    EXPECT_TRUE(lamp->Mask() & LayerMask({"Default"}));
    EXPECT_FALSE(lamp->Mask() & LayerMask({"ToyRoom"})) << "the whole table there would flash";
}

TEST_F(AmbienceTest, NightEndsWithTheLastLever)
{
    const auto one = Make<NightTimeSwitch>("One"), other = Make<NightTimeSwitch>("Other");
    m_Sky->AddNightTimeSwitch(one);
    m_Sky->AddNightTimeSwitch(other);
    m_Sky->Switch();
    Run(2);
    // The first lever to go changes nothing, since the other still stands for night. The last one
    // brings day although the change to night has only just begun, when a mere Switch would be
    // ignored.
    m_Sky->RemoveNightTimeSwitch(one);
    EXPECT_EQ(m_Sky->CurrentLightType(), eLightType::NIGHT);
    // Also of one that was pulled in this moment.
    m_Sky->RemoveNightTimeSwitch(other);
    EXPECT_EQ(m_Sky->CurrentLightType(), eLightType::DAY);

    // And of one that still falls into the bin while the layout goes into the child's room.
    Run(20);
    // Both levers were taken out above, so one has to be entered again before its removal can end
    // a night.
    m_Sky->AddNightTimeSwitch(one);
    m_Sky->Switch();
    Run(20);
    PlayState::Now().m_Mode = eGameMode::AR_MODE;
    m_Sky->RemoveNightTimeSwitch(one);
    EXPECT_EQ(m_Sky->CurrentLightType(), eLightType::DAY);
}

TEST_F(AmbienceTest, SkyAndSeaComeWhenTheChildDrives)
{
    const auto isSeen = [&](const char* part)
    { return m_Sky->Owner()->Child("Middle")->Child(part)->Get<Renderer>()->IsActiveAndEnabled(); };
    EXPECT_FALSE(isSeen("Sky") || isSeen("Sea"));
    const Ref<Light> sun = m_Sky->Owner()->GetBelow<Light>();
    const float inTheRoom = sun->Strength().r;
    // Only the HUD's event is raised, so this also checks that the sky listens to it.
    m_Hud->m_OnModeSwitch.Raise(eGameMode::NAVIGATION_MODE);
    Run(20);
    EXPECT_TRUE(isSeen("Sky") && isSeen("Sea"));
    EXPECT_TRUE(sun->Strength().r < inTheRoom && sun->Strength().r > inTheRoom / 2) << "shade is lighter outdoors";
    m_Hud->m_OnModeSwitch.Raise(eGameMode::BUILD_MODE);
    Run(2);
    EXPECT_TRUE(isSeen("Sky") && isSeen("Sea")) << "the room shines through before they are gone";
    Run(20);
    EXPECT_FALSE(isSeen("Sky") || isSeen("Sea"));
}

TEST_F(AmbienceTest, GroundsBringTheirWeather)
{
    EXPECT_EQ(Raining(), 0);
    Drop("WhiteSnow", 1, 1);
    EXPECT_EQ(Raining(), 1);
    // All snow grounds feed this one particle system, and its rate grows with their number. The
    // second ground doubles it, and sand on that same tile brings it back to the rate of one.
    const auto snow = Layout()->Owner()->GetBelow<Weather>()->Owner()->GetBelow<ParticleSystem>();
    const float one = snow->Rate();
    Drop("WhiteSnow", 2, 1);
    EXPECT_FLOAT_EQ(snow->Rate(), one * 2);
    Drop("Sand", 2, 1);
    EXPECT_FLOAT_EQ(snow->Rate(), one);
    // It stops while a ground is carried over the board.
    Layout()->GetWeatherController()->StopWeatherEffects(false);
    Layout()->GetWeatherController()->PlayParticulesEffect();
    EXPECT_EQ(Raining(), 1);
    // Only a ground of its own ends a pause.
    Drop("WhiteSnow", 3, 1);
    // Snow also ends by itself after a while. From then on PlayParticulesEffect leaves it at rest,
    // unlike after StopWeatherEffects above, and the next snow ground starts it again.
    EXPECT_TRUE(RunUntil([&] { return !snow->IsPlaying(); }, 500));
    Layout()->GetWeatherController()->PlayParticulesEffect();
    EXPECT_EQ(Raining(), 0);
    Drop("WhiteSnow", 4, 1);
    EXPECT_EQ(Raining(), 1);
    // Column 2 is sand already, so these three are the last of the snow.
    for (const int column : {1, 3, 4})
        Drop("Sand", column, 1);
    EXPECT_EQ(Raining(), 0);
}

// As in the menu, where it fell on the next table.
TEST_F(AmbienceTest, SnowSlidesAwayWithItsLayout)
{
    Drop("WhiteSnow", 1, 1);
    const auto snow = Layout()->Owner()->GetBelow<Weather>()->Owner()->GetBelow<ParticleSystem>();
    // Flakes have to be in the air first, since it is those that could stay behind when the layout
    // moves.
    ASSERT_TRUE(RunUntil([&] { return !snow->Particles().empty(); }, 500));
    Layout()->Owner()->SetPosition({100, 0, 0});
    // The layout moved by 100, so a left edge beyond 50 means that no flake remained near the old
    // place around 0.
    EXPECT_GT(snow->WorldBounds().m_Min.x, 50);
}

TEST_F(AmbienceTest, NoSnowFallsOnAPlanThatIsStillBeingBuilt)
{
    OpenLayout("WINTER_WONDERLAND_Blueprint1");
    Layout()->InitializeForGameScene(false, 0);
    // Looks for a tile where the plan wants snow and nothing lies yet, and fills that single one,
    // so that the snow is where it belongs but the plan goes on.
    for (const Ref<Tile>& tile : Layout()->GetGrid()->TileList())
        if (const Ref<GridObject> ghost = tile->GhostObject();
            ghost && !tile->SnappedObject() && ghost->GetTerrainComponent()->TerrainType() == eTerrainType::WHITE_SNOW)
        {
            Drop("WhiteSnow", tile->Owner()->Position());
            EXPECT_TRUE(tile->SnappedObject());
            break;
        }
    // The weather is there but holds still, so the ground was noticed and only the unfinished plan
    // keeps the snow back.
    EXPECT_TRUE(Layout()->Owner()->GetBelow<Weather>());
    EXPECT_EQ(Raining(), 0);
}

TEST_F(AmbienceTest, SomethingFliesOverAWorldThatIsLargeEnough)
{
    const auto flying = [&] { return Layout()->Owner()->GetBelow<AerialObjectsController>()->GetNumberOfPlayingAerialObjects(); };
    // Fills columns 0 to 5, which is one ground too few; column 6 makes the seventh. Both waits
    // are equally long, so the first zero is not just a matter of too little time.
    for (int i = 0; i < 6; ++i)
        Drop("ShortGreenGrass", i, 1);
    Run(160);
    EXPECT_EQ(flying(), 0);
    Drop("ShortGreenGrass", 6, 1);
    Run(160);
    EXPECT_EQ(flying(), 1);
    Layout()->CleanUpAerialObjects();
    Run(2);
    // The controller has to be gone as well, and not only what it let fly, so flying() cannot be
    // asked any more.
    EXPECT_FALSE(Layout()->Owner()->GetBelow<AerialObjectsController>());
}
}

/*
 * Keeps the fixed table of little worlds and deals them out in turn from an index in the save.
 * TakeNext reads that index, moves it on and returns the entry; PickEngine then chooses from the
 * engines of that entry. Table and name lists are constants, so the references and spans given out
 * stay valid as long as the program runs.
 */
#include "game/menu/launch/IntroTheme.h"

#include "engine/base/Random.h"
#include "game/menu/launch/IntroBuilderShowCaseView.h"
#include "persistence/saving/SaveManager.h"

namespace game
{
namespace
{
using std::string_view;
// The first name must stay first, as PickEngine takes it for the first intro, whatever the world.
constexpr string_view MEADOW_ENGINES[] = {"CHUFFO_CLASSIC", "WENDLE_CLASSIC", "OBRAK_CLASSIC", "VELMORE_CLASSIC", "RUSKO_CLASSIC",
                                          "FERROW_CLASSIC", "KAZUMO_CLASSIC", "ZINNA_CLASSIC", "NOBBEL_CLASSIC",  "COGWORT_CLASSIC"};
constexpr string_view DINO_ENGINES[] = {"WENDLE_DINO", "WENDLE_ANIMAL", "RUSKO_DINO", "KAZUMO_ANIMAL", "ZINNA_ANIMAL"};
constexpr string_view BEACH_ENGINES[] = {"CHUFFO_AQUATIC", "OBRAK_AQUATIC", "VELMORE_AQUATIC", "COGWORT_AQUATIC"};
constexpr string_view SPOOKY_ENGINES[] = {"CHUFFO_SPOOKY", "WENDLE_SPOOKY", "VELMORE_SPOOKY",  "RUSKO_NEON",
                                          "NOBBEL_NEON",   "COGWORT_NEON",  "KAZUMO_PATCHWORK"};
constexpr string_view CITY_ENGINES[] = {"CHUFFO_HERO",     "OBRAK_HERO",      "KAZUMO_HERO",         "OBRAK_GRAFFITI",
                                        "FERROW_GRAFFITI", "NOBBEL_GRAFFITI", "CHUFFO_CONSTRUCTION", "ZINNA_CONSTRUCTION"};
constexpr string_view WINTER_ENGINES[] = {"OBRAK_NIGHTTIME", "ZINNA_NIGHTTIME", "FERROW_CHILLIN", "NOBBEL_ADVENT"};
constexpr string_view MAGIC_ENGINES[] = {"GRIMBLE_CLASSIC",  "GRIMBLE_COW",   "GRIMBLE_COWBOY", "GRIMBLE_HERO",
                                         "GRIMBLE_MEDIEVAL", "GRIMBLE_SUSHI", "GRIMBLE_WARRIOR"};
constexpr string_view COASTER_ENGINES[] = {"SAFFRA_CLASSIC", "SAFFRA_SWEET",  "SAFFRA_COWBOY", "SAFFRA_NIGHT_TIME",
                                           "SAFFRA_BEACH",   "SAFFRA_SPOOKY", "SAFFRA_RAINBOW"};

// In the order in which they come.
constexpr IntroTheme THEMES[] = {
    {eTheme::COUNTRY_SIDE, "IntroMapCountrySide", "COUNTRYSIDE", 13.5f, MEADOW_ENGINES},
    {eTheme::JURASSIC, "IntroMapJurassic", "JURASSIC_COVE", 14, DINO_ENGINES},
    {eTheme::BEACH, "IntroMapBeach", "AQUA_PARK", 14.9f, BEACH_ENGINES},
    {eTheme::SPOOKY, "IntroMapSpooky", "SPOOKY_FOREST", 14, SPOOKY_ENGINES},
    {eTheme::CITY, "IntroMapCity", "CITY_BLOCK", 10.7f, CITY_ENGINES},
    {eTheme::WINTER, "IntroMapWinter", "WINTER_WONDERLAND", 14, WINTER_ENGINES},
    {eTheme::MAGIC, "IntroMapMagic", "MAGICAL_KINGDOM", 10.7f, MAGIC_ENGINES},
    {eTheme::COASTER, "IntroMapCoaster", "COASTER_CITY", 10.7f, COASTER_ENGINES},
};
// Follows the table, so a new world joins the round by itself. The save holds only a position, so
// a new order changes which world comes next.
constexpr int COUNT = int(std::size(THEMES));

constexpr const char* THEME_SAVE_KEY = "IntroTheme";
}

const IntroTheme& IntroTheme::TakeNext()
{
    const Ref<SaveManager> saves = SaveManager::Instance();
    // A saved number outside the table, such as 8 with eight worlds, starts again at the first.
    const int saved = saves->Load(THEME_SAVE_KEY, 0), theme = saved >= 0 && saved < COUNT ? saved : 0;
    // After the last world the round closes: 7 is saved as (7 + 1) % 8 = 0.
    saves->Save(THEME_SAVE_KEY, (theme + 1) % COUNT);
    return THEMES[theme];
}

std::string_view IntroTheme::PickEngine() const
{
    // The key is set when the intro closes. If the first one is cut short, the next start shows
    // another world but still the same engine.
    const bool isFirst = !SaveManager::Instance()->Load(IntroBuilderShowCaseView::SKIP_SAVE_KEY, false);
    return isFirst ? MEADOW_ENGINES[0] : m_Engines[std::size_t(GlobalRandom().Int(0, int(m_Engines.size())))];
}
}

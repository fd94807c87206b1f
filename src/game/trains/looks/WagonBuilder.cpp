/*
 * Loads the body of a wagon by its id and paints the parts when the loader reports that it has
 * finished. Initialize keeps the id as an enum, since ColorWagon needs it later to choose the
 * three base colours.
 */
#include "game/trains/looks/WagonBuilder.h"

#include "core/extensions/EnumExtensions.h"
#include "core/extensions/FixedMap.h"
#include "core/extensions/TypeSafeEnum.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(WagonBuilder, InitOnAwake, m_WagonId)

namespace
{
// The names of these values become part of the material paths in ColorWagon, so renaming one
// changes which asset is loaded.
enum class ColorId
{
    RED,
    BLUE,
    BLACK,
};

struct BaseColors
{
    ColorId m_Top = ColorId::BLACK, m_Mid = ColorId::BLACK, m_Wheels = ColorId::BLACK;
};

// All others are black.
constexpr auto WAGON_TYPE_TO_COLOR_BASE = MakeFixedMap<eWagonId, BaseColors>({
    {eWagonId::SILVER_INGOTS, {ColorId::BLUE, ColorId::BLACK, ColorId::BLUE}},
    {eWagonId::GOLD_INGOTS, {ColorId::RED, ColorId::BLACK, ColorId::RED}},
    {eWagonId::CAKE, {ColorId::BLUE, ColorId::BLUE, ColorId::RED}},
});
}

void WagonBuilder::OnCreate()
{
    Super::OnCreate();
    // The id goes in as its name, because Initialize takes text and turns it back into the enum.
    if (InitOnAwake)
        Initialize(std::string(NameOf(m_WagonId)));
}

void WagonBuilder::Initialize(const std::string& wagonId)
{
    // Set before loading starts, so that it is there when the loader reports.
    m_TrainId = CastedImplicitOperator<eWagonId>(wagonId);
    LoadBody(EnumToAssetName(wagonId));
    Super::Initialize(wagonId);
}

void WagonBuilder::OnNotify(Ref<ISubject> subject, const Value& arguments)
{
    Super::OnNotify(subject, arguments);
    if (const Ref<AutoLoader> loader = LoaderThatFinished(subject, arguments))
    {
        const auto parts = loader->Owner()->GetAllBelow<Renderer>();
        Collect(parts);
        ColorWagon(parts);
    }
}

// The names of the parts say which they are. One without such a name looks like the one before.
void WagonBuilder::ColorWagon(const std::vector<Ref<Renderer>>& parts) const
{
    const auto& table = WAGON_TYPE_TO_COLOR_BASE;
    const BaseColors colours = table.contains(m_TrainId) ? table.at(m_TrainId) : BaseColors();
    const std::pair<const char*, ColorId> names[] = {
        {"Wheel", colours.m_Wheels}, {"ChuffoTrainBase_01", colours.m_Mid}, {"ChuffoTrainBase_02", colours.m_Top}};
    // Parts that come before the first known name are black.
    ColorId colour = ColorId::BLACK;
    for (const Ref<Renderer>& part : parts)
    {
        // The first entry found anywhere in the name wins, so a part with both "Wheel" and
        // "ChuffoTrainBase_01" in its name counts as a wheel.
        const auto named =
            std::ranges::find_if(names, [&](const auto& name) { return part->Owner()->Name().find(name.first) != std::string::npos; });
        // The colour carries over, so the order of the parts matters: with GOLD_INGOTS, a nameless
        // part after "ChuffoTrainBase_02" is red, but after "ChuffoTrainBase_01" it is black.
        if (named != std::end(names))
            colour = named->second;
        part->SetSharedMaterial(Load<Material>("Materials/Wagon/" + EnumToAssetName(NameOf(colour))));
    }
}
}

/*
 * Reads values out of parsed JSON and reports mistakes with the place where they stand. ParseText
 * makes the document, a Source steps through it by member or index, and the ReadValue functions
 * convert what it points to. A value that does not fit is reported through Fail, which hands it to
 * the TemplateLoader, and reading goes on. A Source points to its parent and into the document, so
 * both must outlive it.
 */
#include "engine/base/Source.h"

#include "engine/base/Colour.h"
#include "engine/base/Gradient.h"
#include "engine/base/Maths.h"
#include "engine/base/Rect.h"
#include "engine/resources/ParsedText.h"
#include "engine/resources/TemplateLoader.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <charconv>

namespace engine
{
using Json = nlohmann::json;

namespace
{
// Nothing checks the type: the pointer must lead into a document made by ParseText.
const Json& Of(const void* json) { return *static_cast<const Json*>(json); }

// The parser takes the last of two equal keys without a word.
class KeyCheck
{
public:
    // Keeps one list of keys for each object that is open at the moment; lists in the text add
    // none. A key comes only inside an object, so there is a last list then.
    bool operator()(int, Json::parse_event_t event, Json& value)
    {
        if (event == Json::parse_event_t::object_start)
            m_Open.emplace_back();
        else if (event == Json::parse_event_t::object_end)
            m_Open.pop_back();
        else if (event == Json::parse_event_t::key)
        {
            auto& keys = m_Open.back();
            const auto& key = value.get_ref<const std::string&>();
            if (std::ranges::find(keys, key) != keys.end())
                throw std::invalid_argument(Place() + "\"" + key + "\" stands there twice");
            keys.push_back(key);
        }
        // Keeps the value; false would drop it from the document.
        return true;
    }

private:
    std::string Place() const
    {
        // For {"a": {"b": {"c": 1, "c": 2}}} three lists are open and the first two give "a > b:
        // ". The last is left out, since the message names its key itself. The last key of an
        // outer list is the one whose value is being read.
        std::string place;
        for (std::size_t i = 0; i + 1 < m_Open.size(); ++i)
            place += m_Open[i].back() + (i + 2 < m_Open.size() ? " > " : ": ");
        return place;
    }

    std::vector<std::vector<std::string>> m_Open;
};
}

std::shared_ptr<const void> ParseText(const std::string& text)
{
    try
    {
        // The last two arguments turn on exceptions and allow comments in the text. What KeyCheck
        // throws is no Json::exception, so it passes the catch below unchanged.
        return std::make_shared<Json>(Json::parse(text, KeyCheck(), true, true));
    }
    catch (const Json::exception& mistake)
    {
        // Without the library's own number of the mistake.
        const std::string_view what = mistake.what();
        throw std::invalid_argument(std::string(what.substr(what.find("] ") + 2)));
    }
}

std::string Source::Place() const
{
    // An object is called by its "type", or else its "name", and anything else by its key. In an
    // object named "Hub", the field "speed" of a component "Spinner" gives "Hub > Spinner.speed":
    // the list "components" between them is skipped. Its second number would be "Hub >
    // Spinner.speed[1]", as an index gets no dot.
    if (const Json& json = Of(m_Json); json.is_object())
        for (const char* const name : {"type", "name"})
            if (const auto found = json.find(name); found != json.end() && found->is_string())
            {
                // Its own name says more than its number in a list.
                const Source* const above = m_Parent && m_Parent->IsList() ? m_Parent->m_Parent : m_Parent;
                const std::string place = above ? above->Place() : "";
                return place + (place.empty() ? "" : " > ") + found->get<std::string>();
            }
    const std::string place = m_Parent ? m_Parent->Place() : "";
    return m_Key.empty() ? place : place + (place.empty() || m_Key[0] == '[' ? "" : ".") + m_Key;
}

void Source::Fail(const std::string& what) const { m_Loader.Fail(Place(), what); }

void Source::Expected(std::string_view what) const
{
    // On one line, with broken UTF-8 replaced, since the library would otherwise throw in the
    // middle of a complaint.
    std::string found = Of(m_Json).dump(-1, ' ', false, Json::error_handler_t::replace);
    if (found.size() > 60)
        found.replace(60, found.npos, " …");
    Fail("expected " + std::string(what) + ", found " + found);
}

bool Source::IsNull() const { return Of(m_Json).is_null(); }
bool Source::IsText() const { return Of(m_Json).is_string(); }
bool Source::IsNumber() const { return Of(m_Json).is_number(); }
bool Source::IsList() const { return Of(m_Json).is_array(); }

std::optional<Source> Source::Member(std::string_view name) const
{
    const Json& json = Of(m_Json);
    // A missing member, and asking something that is no object, both give none without a
    // complaint. A member that is null is there and is given.
    const auto found = json.is_object() ? json.find(name) : json.end();
    return found == json.end() ? std::nullopt : std::optional<Source>(std::in_place, &*found, this, std::string(name), m_Loader);
}

std::vector<std::string> Source::MemberNames() const
{
    std::vector<std::string> names;
    if (!Of(m_Json).is_object())
        Expected("{ … }");
    else
        for (const auto& [name, value] : Of(m_Json).items())
            names.push_back(name);
    return names;
}

void Source::ForbidOthers(std::span<const std::string_view> known) const
{
    for (const std::string& name : MemberNames())
        if (std::ranges::find(known, name) == known.end())
            Fail(UnknownName("field", name, known));
}

std::size_t Source::Size() const
{
    if (IsList())
        return Of(m_Json).size();
    Expected("a list [ … ]");
    // With 0, a loop over a wrong value ends at once, after one complaint.
    return 0;
}

// The index must be below Size(); the library doesn't check it here.
Source Source::operator[](std::size_t index) const { return Source(&Of(m_Json)[index], this, "[" + std::to_string(index) + "]", m_Loader); }

std::optional<std::string> Source::Text() const
{
    if (IsText())
        return Of(m_Json).get<std::string>();
    Expected("a text");
    return {};
}

Object* Source::Reference(const sKind& kind) const
{
    const auto path = Text();
    return path ? Reference(*path, kind) : nullptr;
}
Object* Source::Reference(const std::string& path, const sKind& kind) const { return m_Loader.Find(*this, path, kind); }

// Values

void ReadValue(const Source& source, bool& value)
{
    if (Of(source.Value()).is_boolean())
        value = Of(source.Value()).get<bool>();
    else
        source.Expected("true or false");
}

void ReadValue(const Source& source, std::string& value) { value = source.Text().value_or(value); }

void ReadNumber(const Source& source, double lowest, double highest, bool isWhole, double& value)
{
    // NAN fails both comparisons, so something that is no number ends in the complaint. As a whole
    // number 3.0 passes and 3.5 does not.
    const double number = source.IsNumber() ? Of(source.Value()).get<double>() : NAN;
    if (number >= lowest && number <= highest && (!isWhole || number == std::floor(number)))
        value = number;
    else
        source.Expected(isWhole ? "a whole number" : "a number");
}

void ReadNumbers(const Source& source, std::string_view what, std::initializer_list<float*> numbers)
{
    if (!source.IsList() || source.Size() != numbers.size())
        return source.Expected(what);
    // Each is read by itself: one wrong number is reported and leaves its own target alone, while
    // the others are still taken.
    for (std::size_t i = 0; i < numbers.size(); ++i)
        ReadValue(source[i], *numbers.begin()[i]);
}

void ReadValue(const Source& source, Vector2& value) { ReadNumbers(source, "[x, y]", {&value.x, &value.y}); }
void ReadValue(const Source& source, Vector3& value) { ReadNumbers(source, "[x, y, z]", {&value.x, &value.y, &value.z}); }
void ReadValue(const Source& source, Vector4& value) { ReadNumbers(source, "[x, y, z, w]", {&value.x, &value.y, &value.z, &value.w}); }
void ReadValue(const Source& source, Rect& value)
{
    ReadNumbers(source, "[x, y, width, height]", {&value.x, &value.y, &value.width, &value.height});
}

void ReadValue(const Source& source, Quaternion& value)
{
    // Starts from the present angles, so [0, "x", 90] keeps the middle one.
    Vector3 angles = value.ToAngles();
    ReadValue(source, angles);
    value = Quaternion::FromAngles(angles);
}

void ReadValue(const Source& source, Colour& value)
{
    if (!source.IsText())
        return source.IsList() && source.Size() == 3 ? ReadNumbers(source, "", {&value.r, &value.g, &value.b})
                                                     : ReadNumbers(source, "a colour such as \"FFC93C\" or [red, green, blue, alpha]",
                                                                   {&value.r, &value.g, &value.b, &value.a});
    if (const auto colour = Colour::Parse(*source.Text()))
        value = *colour;
    else
        source.Expected("a colour such as \"FFC93C\"");
}

void ReadValue(const Source& source, Colour32& value)
{
    Colour colour = value;
    ReadValue(source, colour);
    value = colour.ToBytes();
}

void ReadValue(const Source& source, Gradient& value)
{
    // Gathered apart and moved in at the end, so a stop of the wrong shape or a wrong order leaves
    // the old gradient whole. Two stops at the same place pass the check.
    std::vector<sGradientStop> stops;
    for (std::size_t i = 0; i < source.Size(); ++i)
    {
        const Source stop = source[i];
        if (!stop.IsList() || stop.Size() != 2)
            return stop.Expected("a place and a colour, such as [0.5, \"FFC93C\"]");
        ReadValue(stop[0], stops.emplace_back().m_Place);
        ReadValue(stop[1], stops.back().m_Colour);
    }
    if (!std::ranges::is_sorted(stops, {}, &sGradientStop::m_Place))
        return source.Fail("the places must go up");
    value.m_Stops = std::move(stops);
}

double ReadNumberKey(const Source& source, const std::string& name)
{
    double number = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
    // The whole name must be a number: "2.5" passes, while "2.5s" is reported because reading ends
    // before the "s".
    if (error != std::errc() || end != name.data() + name.size())
        source.Fail("expected a number instead of \"" + name + "\"");
    return number;
}

void ReadMember(const Source& source, const EnumTable& table, std::int64_t& value)
{
    if (source.IsNumber())
    {
        double number = 0;
        // Up to 2 to the 53rd a double holds whole numbers exactly, so the conversion below loses
        // nothing.
        ReadNumber(source, -0x1p53, 0x1p53, true, number);
        value = std::int64_t(number);
        return;
    }
    if (source.IsList())
    {
        // A list joins flags: names that stand for 1 and 4 give 5. An unknown name is reported and
        // adds 0, so the others still count.
        std::int64_t sum = 0;
        for (std::size_t i = 0; i < source.Size(); ++i)
        {
            std::int64_t one = 0;
            ReadMember(source[i], table, one);
            sum |= one;
        }
        value = sum;
        return;
    }
    const auto name = source.Text();
    if (!name)
        return;
    if (const auto found = table.Find(*name, false))
        value = *found;
    else
        source.Fail(UnknownName("value", *name, table.Names()));
}
}

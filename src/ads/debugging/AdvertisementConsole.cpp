/*
 * Keeps a list of coloured messages in a window of the game, for advertisement code that reports
 * through static methods. Load has to make the one instance first; until then, and on devices that
 * aren't internal, the other static methods have no effect. Messages become rows even while the
 * window is closed, and OnCreate connects the buttons and toggles.
 */
#include "ads/debugging/AdvertisementConsole.h"

#include "core/log/Depembo.h"
#include "persistence/device/Device.h"

namespace game
{
ENGINE_FIELDS(AdvertisementConsole, m_GridTemplate, m_GridParent, m_ConsoleScrollRect, m_ClearButton, m_ToggleButton, m_Toggles, m_Window)

namespace
{
// With more than this, all go before the next.
constexpr std::size_t MOST_ROWS = 200;
// Indexed by eLevel, so the order must be that of its members: green for SUCCESS, then white,
// yellow and red.
constexpr Colour COLOURS[] = {Colour32{79, 164, 91}, WHITE, Colour32{255, 201, 60}, Colour32{229, 73, 58}};

PerRun<Ref<AdvertisementConsole>> s_Instance;
}

void AdvertisementConsole::Load()
{
    // A second call keeps the console that is there, with its rows.
    if (*s_Instance || !Device::IsInternal())
        return;
    *s_Instance = Instantiate(engine::Load<AdvertisementConsole>("Templates/Ads/AdvertisementConsole"));
    (*s_Instance)->Owner()->KeepAcrossScenes();
}

void AdvertisementConsole::LogMessage(eLevel level, const std::string& log)
{
    if (!*s_Instance)
        return;
    Depembo::Log("Ads", log);
    (*s_Instance)->AddRow(level, log);
}

void AdvertisementConsole::ClearConsole()
{
    if (*s_Instance)
        (*s_Instance)->RemoveRows();
}

bool AdvertisementConsole::ShowGUIConsole() { return *s_Instance && (*s_Instance)->m_Window->IsActive(); }

void AdvertisementConsole::ToggleGUIConsole(bool show)
{
    if (!*s_Instance)
        return;
    (*s_Instance)->m_Window->SetActive(show);
    if (show)
        (*s_Instance)->ScrollToBottom();
}

void AdvertisementConsole::SetToggleButtonVisibility(bool isVisible)
{
    if (*s_Instance)
        (*s_Instance)->m_ToggleButton->Owner()->SetActive(isVisible);
}

void AdvertisementConsole::OnCreate()
{
    m_ClearButton->Clicked.Add(Ref<Object>(this), [] { ClearConsole(); });
    m_ToggleButton->Clicked.Add(Ref<Object>(this), [] { ToggleGUIConsole(!ShowGUIConsole()); });
    for (const Ref<Toggle>& toggle : m_Toggles)
        toggle->ValueChanged.Add(Ref<Object>(this), [this, toggle](bool) { Filter(*toggle); });
    m_Window->SetActive(false);
}

void AdvertisementConsole::AddRow(eLevel level, const std::string& log)
{
    // The 201st message finds 200 rows, empties the list and becomes its only row.
    if (m_Rows.size() >= MOST_ROWS)
        RemoveRows();
    const Ref<Text> row = Instantiate(m_GridTemplate, m_GridParent->Owner());
    row->SetText(log);
    row->SetColour(COLOURS[std::size_t(level)]);
    row->Owner()->SetActive(true);
    m_Rows.emplace_back(level, row);
    ScrollToBottom();
}

void AdvertisementConsole::RemoveRows()
{
    // The member is emptied before the rows go, so that it holds no destroyed row.
    for (const auto& [level, row] : std::exchange(m_Rows, {}))
        Destroy(row->Owner());
}

void AdvertisementConsole::Filter(const Toggle& toggle)
{
    // The name of the toggle's object is the filter: "WARNING" switched on shows the warnings and
    // hides the rest, and a toggle switched off hides all rows. Rows added later are shown
    // regardless.
    const std::string& name = toggle.Owner()->Name();
    for (const auto& [level, row] : m_Rows)
        row->Owner()->SetActive(toggle.IsOn() && (name == "All" || name == NameOf(level)));
    ScrollToBottom();
}

void AdvertisementConsole::ScrollToBottom() { m_ConsoleScrollRect->SetVerticalNormalizedPosition(0); }
}

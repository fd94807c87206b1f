#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game
{
// Which blueprints are three quarters done, or were, as it is saved: "COUNTRYSIDE_Blueprint1=True;AQUA_PARK_Blueprint1=False;"
class BlueprintCompletions
{
public:
    static constexpr const char* SAVE_KEY = "BLUEPRINT_COMPLETION_SAVE_KEY";
    static constexpr float THRESHOLD = 0.75f;

    // As they are saved. What can't be read counts as not done, and of two with one id the first.
    BlueprintCompletions();

    int NumberOfCompleted() const;
    // Saves them when that is news.
    void Set(std::string_view id, bool isCompleted);

private:
    void Save() const;

    std::vector<std::pair<std::string, bool>> m_Statuses;
};
}

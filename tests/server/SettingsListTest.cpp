#include "engine/data/Characters.h"
#include "engine/data/Files.h"
#include "engine/resources/ResourceFolders.h"
#include "persistence/configuration/DynamicConfiguration.h"
#include "persistence/configuration/TypeExtensions.h"
#include "tests/support/GameTest.h"

#include <regex>

namespace game
{
// server/settings.md tells owners what they can set, and the command that publishes refuses everything else. So it has to know all that the
// game reads, and nothing more.
class SettingsListTest : public GameTest
{
protected:
    SettingsListTest()
    {
        const std::filesystem::path project = ResourceFolders().front().parent_path();
        for (const char* const kind : {"*.h", "*.cpp"})
            for (const auto& file : ListFiles(project / "src", kind))
                m_Sources.push_back(ReadText(file));
        const std::string list = ReadText(project / "server/settings.md");
        const std::regex section("\n## ([\\w, ]+)\n");
        for (std::sregex_iterator at(list.begin(), list.end(), section), end; at != end;)
        {
            const std::smatch heading = *at++;
            const std::size_t begin = std::size_t(heading.position(0)) + 1;
            const std::string text = list.substr(begin, at == end ? list.npos : std::size_t(at->position(0)) - begin);
            for (const std::string& name : Matches(heading[1], "\\w+"))
                m_Listed[name] = text;
        }
        m_Listed.erase("Filters");
    }

    static std::set<std::string> Matches(const std::string& text, const char* pattern, std::size_t group = 0)
    {
        std::set<std::string> found;
        const std::regex expression(pattern);
        for (std::sregex_iterator at(text.begin(), text.end(), expression), end; at != end; ++at)
            found.insert((*at)[group]);
        return found;
    }
    // The file with these words; empty without one.
    std::string FileWith(const std::string& words) const
    {
        const auto found = std::ranges::find_if(m_Sources, [&](const std::string& text) { return text.find(words) != text.npos; });
        return found == m_Sources.end() ? "" : *found;
    }
    // Of a document, as the class reads it or the one that it is made of: what comes first in its brackets, whatever function takes it.
    std::set<std::string> MembersReadBy(const Class* type) const
    {
        for (; type; type = type->m_Base)
            if (const std::string file = FileWith("void " + std::string(type->m_Name) + "::LoadFromJsonFile("); !file.empty())
            {
                std::set<std::string> members = Matches(file, "[({](?:\\w+, )?\"([A-Z]\\w+)\"[,)]", 1);
                // Values and names of other things.
                for (const char* const other :
                     {"ABTest_DetailsUpdated", "ABTest_JoinedWhileNotEligible", "Parent", "PemboSettings", "WATERFALL"})
                    members.erase(other);
                return members;
            }
        return {};
    }

    // Single values that are asked for by name, or by the constant that holds it.
    std::set<std::string> SingleValues() const
    {
        std::set<std::string> values;
        for (const std::string& file : m_Sources)
            for (const std::string& name : Matches(file, "ConfigurationManager::Instance\\(\\)->Get\\w+\\((?:\\w+::)?\"?(\\w+)", 1))
            {
                const std::string constant = name == ToUpper(name) ? FileWith(name + " = \"") : "";
                values.merge(constant.empty() ? std::set{name} : Matches(constant, (name + " = \"(\\w+)").c_str(), 1));
            }
        // Of a function that reads two of them.
        values.erase("key");
        return values;
    }

    std::vector<std::string> m_Sources;
    // By the name of the document, all that is said of it.
    std::map<std::string, std::string> m_Listed;
};

TEST_F(SettingsListTest, KnowsAllThatTheGameReads)
{
    std::set<std::string> documents;
    for (const std::string_view name : TypeExtensions::GetSubclassTypes(DynamicConfiguration::StaticClass(), false))
    {
        // Tests have some of their own.
        if (FileWith("class " + std::string(name) + " ").empty())
            continue;
        const Class* const type = Class::Find(name);
        const Held<DynamicConfiguration> configuration = Cast<DynamicConfiguration>(Ref<Object>(type->m_Make()));
        const std::string key = configuration->Key();
        documents.insert(key);
        for (const std::string& member : MembersReadBy(type))
            EXPECT_TRUE(m_Listed[key].find(member) != std::string::npos) << key << ": " << member << " of " << name;
    }
    EXPECT_GT(documents.size(), 30u);
    for (const std::string& value : SingleValues())
        EXPECT_TRUE(m_Listed["Configurations"].find(value) != std::string::npos) << value;
    for (const auto& [key, text] : m_Listed)
    {
        EXPECT_TRUE(documents.contains(key)) << key << " is no document";
        for (const std::string& row : Matches(text, "\n\\| (`[^|]*)\\|", 1))
            for (const std::string& member : Matches(row, "\\w+"))
                EXPECT_FALSE(FileWith('"' + member + '"').empty()) << key << ": nobody reads " << member;
    }
}
}

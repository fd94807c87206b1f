/*
 * Turns layout ids into files in the data folder, and keeps the list of the child's own ids in the
 * save. A layout may be in a file or wait in memory among the unwritten texts, and questions and
 * deletions take both into account. IsIdSafe stands before each path that is built from an id.
 */
#include "game/catalogue/LayoutFiles.h"

#include "engine/base/Log.h"
#include "engine/base/PerRun.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "game/catalogue/GameConstants.h"
#include "game/catalogue/Global.h"
#include "persistence/saving/SaveManager.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace game
{
using Global::BuilderModeSaveData;
using Global::FTUXData;

bool LayoutFiles::IsIdSafe(std::string_view id)
{
    // The cast matters where char is signed: bytes of letters beyond ASCII would be negative
    // there, and be refused as control characters.
    const auto isDangerous = [](char letter) { return letter == '/' || letter == '\\' || (unsigned char)letter < ' ' || letter == '\x7f'; };
    return !id.empty() && id.find("..") == std::string_view::npos && std::ranges::none_of(id, isDangerous);
}

std::filesystem::path LayoutFiles::GetCustomFilePath(std::string_view id)
{
    if (!IsIdSafe(id))
        throw std::invalid_argument("no layout may be called \"" + std::string(id) + "\"");
    return DataFolder() / (std::string(id) + ".json");
}

bool LayoutFiles::DoesBuilderModeIdExist(std::string_view builderModeId, bool customFileOnly)
{
    const bool isPackaged = BuilderModeSaveData::IsShowcaseBuilderModeUnlocked(builderModeId) || builderModeId == FTUXData::FtuxMapName() ||
                            Global::Blueprints::Contains(builderModeId);
    // The check of the id comes before GetCustomFilePath, which would throw for a refused one.
    return (isPackaged && !customFileOnly) ||
           (IsIdSafe(builderModeId) && (Unwritten().contains(builderModeId) || FileExists(GetCustomFilePath(builderModeId))));
}

void LayoutFiles::DeleteSaveFile(std::string_view builderModeId)
{
    if (!IsIdSafe(builderModeId))
        return;
    // The waiting text has to go too, or WriteUnwritten would bring the deleted layout back.
    Unwritten().erase(std::string(builderModeId));
    DeleteFile(GetCustomFilePath(builderModeId));
}

std::vector<std::string> LayoutFiles::LoadSavedBuilderModeIds()
{
    std::vector<std::string> ids;
    std::istringstream saved(SaveManager::Instance()->Load(GameConstants::SAVED_BUILDER_MODE_DATA, ""));
    // "7,12," gives 7 and 12; the comma at the end adds no third id. Empty entries fail IsIdSafe.
    for (std::string id; std::getline(saved, id, ',');)
        if (IsIdSafe(id))
            ids.push_back(id);
    // Those that the list has lost. Layouts of the child's own have numbers.
    try
    {
        // Only names made of digits are taken, so files of blueprints with letters in their names
        // don't turn up among the child's layouts.
        for (const std::filesystem::path& file : ListFiles(DataFolder(), "*.json", false))
            if (const std::string id = file.stem().string();
                std::ranges::all_of(id, [](char c) { return c >= '0' && c <= '9'; }) && std::ranges::find(ids, id) == ids.end())
                ids.push_back(id);
    }
    catch (const FileError& error)
    {
        LogWarning(std::string("Layouts that are on no list can't be looked for, and wait in their folder: ") + error.what());
    }
    return ids;
}

void LayoutFiles::SaveBuilderModeIds(const std::vector<std::string>& ids)
{
    std::string saved;
    for (const std::string& id : ids)
        saved += id + ",";
    SaveManager::Instance()->Save(GameConstants::SAVED_BUILDER_MODE_DATA, saved);
}

LayoutFiles::Texts& LayoutFiles::Unwritten()
{
    static PerRun<Texts> s_Unwritten;
    return *s_Unwritten;
}

void LayoutFiles::WriteUnwritten()
{
    std::erase_if(Unwritten(),
                  [](const auto& layout)
                  {
                      try
                      {
                          // A text leaves the map only once its file is written; after a FileError
                          // it stays for the next try. Ids in the map must pass IsIdSafe, since
                          // the exception for a refused one isn't caught here.
                          WriteFile(GetCustomFilePath(layout.first), layout.second);
                          return true;
                      }
                      catch (const FileError&)
                      {
                          return false;
                      }
                  });
}
}

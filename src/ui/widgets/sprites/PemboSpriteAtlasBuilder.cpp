/*
 * Keeps the list of pictures for an atlas and brings older settings into their present form. The
 * list finds, removes and sorts its entries; names are sorted by a padded key, for which SplitRuns
 * parts digits from other letters and PadNumbers fills up the numbers. When the component is
 * created, CheckSettingsFormat copies the separate setting fields into m_Settings, unless
 * IsInitialized shows that those are in use already.
 */
#include "ui/widgets/sprites/PemboSpriteAtlasBuilder.h"

#include "core/extensions/StringExtensions.h"

#include <charconv>

namespace game
{
ENGINE_FIELDS(PemboSpriteAtlasBuilder, m_TextureInfoContainer, m_TextureGroupInfoContainers, m_Resolutions, m_Settings, m_FinalAtlasWidth,
              m_FinalAtlasHeight, m_FinalAtlasWastage, m_AtlasData, m_AtlasMaterials, m_AtlasTextures, m_ShaderType, m_CustomShader,
              m_FixBilinearFiltering, m_BilinearFilteringPassCount, m_ScaleFactor, m_PackAlgorithms, m_UsePVRTC_ExtraPadding,
              m_PVRTC_ExtraPadding, m_UseDicing, m_NormalizeVertices, m_MaxVerticesCount, m_DetectIdentical, m_ColorTolerance,
              m_AlphaTolerance, m_CanCreateMultipleAtlases, m_AtlasCompression, m_AutoSyncFiles, m_UseResolutionInName)

namespace
{
bool IsDigit(char letter) { return letter >= '0' && letter <= '9'; }

// "Wheel" and "10", of "Wheel10".
std::vector<std::string_view> SplitRuns(std::string_view name)
{
    // The runs point into name, so they are good only as long as its text lives. An empty name
    // gives none.
    std::vector<std::string_view> runs;
    for (std::size_t begin = 0, end; begin < name.size(); begin = end)
    {
        for (end = begin + 1; end < name.size() && IsDigit(name[end]) == IsDigit(name[begin]);)
            ++end;
        runs.push_back(name.substr(begin, end - begin));
    }
    return runs;
}

// With zeros before all numbers, so that they sort by their value. One that is too large for a number stays as it is.
std::string PadNumbers(std::string_view name, std::size_t length)
{
    std::string padded;
    for (const std::string_view run : SplitRuns(name))
    {
        int number = 0;
        const bool isNumber = IsDigit(run[0]) && std::from_chars(run.data(), run.data() + run.size(), number).ec == std::errc();
        // Leading zeros go here, so "Wheel07" and "Wheel7" get the same key.
        const std::string text = isNumber ? std::to_string(number) : std::string(run);
        // With a length of 5, "Wheel2" becomes "Wheel00002" and "Wheel10" becomes "Wheel00010";
        // unpadded, 10 would sort before 2.
        if (isNumber && text.size() < length)
            padded.append(length - text.size(), '0');
        padded += text;
    }
    return padded;
}
}

void PemboSpriteAtlasBuilderTextureInfo::SetTexturePath(const std::string& path)
{
    m_TexturePath = path;
    // "art/Wheel10.png" gives the name "Wheel10", while m_TexturePath keeps the folder too.
    const std::filesystem::path file = std::filesystem::path(path).filename();
    m_Name = file.has_extension() ? ReplaceAll(file.string(), file.extension().string(), "") : file.string();
}

bool PemboSpriteAtlasBuilderTextureListContainer::Contains(const std::string& path) const
{
    // The whole path is compared, so files of the same name in two folders are different pictures.
    return FindIndex([&](const auto& picture) { return picture.m_TexturePath == path; }) >= 0;
}

int PemboSpriteAtlasBuilderTextureListContainer::FindIndex(const Match& match) const
{
    const auto found = std::ranges::find_if(m_TextureInfos, match);
    return found == m_TextureInfos.end() ? -1 : int(found - m_TextureInfos.begin());
}

void PemboSpriteAtlasBuilderTextureListContainer::Remove(const Match& match)
{
    if (const int index = FindIndex(match); index >= 0)
        m_TextureInfos.erase(m_TextureInfos.begin() + index);
}

void PemboSpriteAtlasBuilderTextureListContainer::SortByName()
{
    // The longest run of any name, letters included, is long enough for each number.
    std::size_t length = 0;
    for (const auto& picture : m_TextureInfos)
        for (const std::string_view run : SplitRuns(picture.m_Name))
            length = std::max(length, run.size());
    // The order of pictures with equal keys is left open, as this sort isn't stable.
    std::ranges::sort(m_TextureInfos, {}, [&](const auto& picture) { return PadNumbers(picture.m_Name, length); });
}

void PemboSpriteAtlasBuilderTextureListContainer::SetOverlapForAll(bool overlap)
{
    for (auto& picture : m_TextureInfos)
        picture.m_OverlapVertices = overlap;
}

void PemboSpriteAtlasBuilder::Initialize()
{
    if (m_Resolutions.empty())
        m_Resolutions.emplace_back();
    // From now on CheckSettingsFormat leaves m_Settings alone and doesn't copy the older fields
    // over them.
    m_Settings.IsInitialized = true;
}

void PemboSpriteAtlasBuilder::CheckSettingsFormat()
{
    // The flag is set and its earlier value tested in one step, so the copying happens once; a
    // second run would overwrite later changes to m_Settings.
    if (std::exchange(m_Settings.IsInitialized, true))
        return;
    // Settings without an older field, such as UseDithering, keep the value that they have.
    m_Settings.ShaderType = m_ShaderType;
    m_Settings.CustomShader = m_CustomShader;
    m_Settings.FixBilinearFiltering = m_FixBilinearFiltering;
    m_Settings.BilinearFilteringPassCount = m_BilinearFilteringPassCount;
    m_Settings.ScaleFactor = m_ScaleFactor;
    m_Settings.PackAlgorithms = m_PackAlgorithms;
    m_Settings.UsePVRTC_ExtraPadding = m_UsePVRTC_ExtraPadding;
    m_Settings.PVRTC_ExtraPadding = m_PVRTC_ExtraPadding;
    m_Settings.UseDicing = m_UseDicing;
    m_Settings.NormalizeVertices = m_NormalizeVertices;
    m_Settings.MaxVerticesCount = m_MaxVerticesCount;
    m_Settings.DetectIdentical = m_DetectIdentical;
    m_Settings.ColorTolerance = m_ColorTolerance;
    m_Settings.AlphaTolerance = m_AlphaTolerance;
    m_Settings.CanCreateMultipleAtlases = m_CanCreateMultipleAtlases;
    m_Settings.AtlasCompression = m_AtlasCompression;
    m_Settings.AutoSyncFiles = m_AutoSyncFiles;
    m_Settings.UseResolutionInName = m_UseResolutionInName;
}
}

/*
 * Turns a packaged XML text into the list of parts for an object. A missing text, another root or
 * an entry without a key throws, so no half-read list is returned.
 */
#include "ui/loading/PathHandler.h"

#include "engine/data/Xml.h"
#include "engine/resources/TextAsset.h"

namespace game
{
std::vector<sAssetKeyValuePair> PathHandler::LoadPaths(const std::string& objectName) const
{
    // Object "Train" with identifier "A" reads "XML/ResourceAssetLoader/Train_A".
    const std::string path = std::string(FOLDER) + objectName + "_" + UniqueID;
    const auto text = Load<TextAsset>(path);
    if (!text)
        throw std::runtime_error("there is no list \"" + path + "\"");
    const XmlElement root = ReadXml(text->Text());
    if (root.Name() != "PathCollection")
        throw XmlError("\"" + path + "\" holds no PathCollection but " + root.Name());

    std::vector<sAssetKeyValuePair> paths;
    const auto list = root.Child("Paths");
    // A root without "Paths" gives an empty list, not an error.
    for (const XmlElement& entry : list ? list->Children("sAssetKeyValuePair") : std::vector<XmlElement>())
    {
        const auto read = [&](const char* name) { return entry.Attribute(name).value_or(""); };
        if (read("Key").empty())
            throw XmlError("an entry of \"" + path + "\" has no key");
        paths.push_back({read("Key"), read("AssetPath"), read("AssetPrefixPath")});
    }
    return paths;
}
}

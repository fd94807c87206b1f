#pragma once

#include "localization/IContentProvider.h"

namespace game
{
// Texts as JSON: `Configs/Localization/pt-BR/Menu.json` holds { "PLAY": "Jogar", … }.
class JsonContentProvider : public IContentProvider
{
public:
    TextTable GetStrings(const Locale& locale, const std::string& fileName = {}) const override;
    // Throws engine::JsonError.
    static TextTable Read(std::string_view content);
};
}

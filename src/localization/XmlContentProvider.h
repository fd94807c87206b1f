#pragma once

#include "localization/IContentProvider.h"

namespace game
{
// Texts as older versions of the game had them: `XML/LocalizedStrings/PT_BR/Menu.xml` holds elements such as
// <LocalizedString><Key>PLAY</Key><Value>Jogar</Value></LocalizedString>, with \n for a new line.
class XmlContentProvider : public IContentProvider
{
public:
    TextTable GetStrings(const Locale& locale, const std::string& fileName = {}) const override;
    // Throws engine::XmlError.
    static TextTable Read(std::string_view content);
    // The name of a language's folder: EN, PT_BR, but ZH for zh-Hans and ES_LA for es-419.
    static std::string GetPemboLocaleID(const Locale& locale);
};
}

/*
 * Fills the keys with coloured shapes and asks for one of them. The constructor arranges the card
 * and collects the keys; Reset then deals shapes and colours, and Show writes each pair's name
 * into its key. That name is both the answer and the end of the question's text key.
 */
#include "settings/gates/questions/ShapeChallenge.h"

#include "core/extensions/ListExtensions.h"
#include "engine/canvas/Image.h"
#include "localization/GetLocalizedText.h"
#include "settings/gates/AgeGateViewUI.h"

namespace game
{
namespace
{
// Indexed by eColour, as PICTURES is by eShape: both have to keep the order of their enum.
constexpr Colour COLOURS[] = {BLACK, Colour32{153, 153, 153}, WHITE};
// Of the resources.
constexpr const char* PICTURES[] = {"Sprites/Triangle", "Sprites/Square", "Sprites/Circle", "Sprites/Heart"};
}

ShapeChallenge::ShapeChallenge(Ref<AgeGateViewUI> ui) : PictureChallenge(ui, "Shape")
{
    m_UI->ShowKeys(AgeGateViewUI::eKeys::SHAPES);
    m_UI->MakeCardLow();
    // Takes only active keys, so it comes after ShowKeys.
    SetupButtons();
}

void ShapeChallenge::SetLocalizedShapeQuestion(const std::string& shape)
{
    const std::string key = "AGEGATE_SHAPE_" + shape;
    m_Title = GetLocalizedText(key, key);
}

// Each shape once. Of four keys three have different colours.
void ShapeChallenge::Reset()
{
    if (m_Buttons.empty())
        return;
    std::vector<eShape> shapes = AllMembers<eShape>();
    std::vector<eColour> colours = AllMembers<eColour>();
    Shuffle(shapes);
    Shuffle(colours);
    // Three colours don't reach for four shapes, so one of them, picked by chance, is used twice.
    colours.push_back(colours[std::size_t(GlobalRandom().Int(0, int(colours.size())))]);
    const auto answer = std::size_t(GlobalRandom().Int(0, int(m_Buttons.size())));
    for (std::size_t i = 0; i < m_Buttons.size(); ++i)
    {
        // A fifth key would get index 3 again instead of reading past the end.
        const std::size_t which = std::min(i, shapes.size() - 1);
        Show(m_Buttons[i], colours[which], shapes[which]);
        // Show has to come first: it writes the text that is read back here as the answer.
        if (i == answer)
            SetLocalizedShapeQuestion(m_Answer = m_Buttons[i]->GetText()->GetText());
    }
}

void ShapeChallenge::Show(Ref<PUIButton> button, eColour colour, eShape shape)
{
    button->GetText()->SetValue(std::string(NameOf(colour)) + std::string(NameOf(shape)));
    const Ref<Image> picture = button->Owner()->Child("Picture")->Get<Image>();
    // If the picture can't be loaded, the key keeps its sprite and still gets the new colour and
    // name.
    if (const Ref<Texture> texture = Load<Texture>(PICTURES[int(shape)]))
        picture->SetSprite({.m_Texture = texture});
    picture->SetColour(COLOURS[int(colour)]);
}
}

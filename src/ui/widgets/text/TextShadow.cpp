/*
 * Makes one text mesh per layer below the owner and keeps it like the base text. MakeLayer copies
 * what is taken once; RefreshShadow copies text, font and size and places the layers. It runs from
 * Initialize, after BoundedText has fitted the text anew, and when OnFrame sees the object turned.
 */
#include "ui/widgets/text/TextShadow.h"

#include "engine/text/TextMesh.h"
#include "ui/widgets/text/BoundedText.h"

namespace game
{
ENGINE_FIELDS(TextShadow, m_RefreshTiming, m_Settings)

namespace
{
// At which the offsets of the layers are given.
constexpr float BASE_CHARACTER_SIZE = 10;
}

void TextShadow::OnCreate()
{
    if (m_RefreshTiming == eScaleTiming::AWAKE)
        Initialize();
}

void TextShadow::OnStart()
{
    if (m_RefreshTiming == eScaleTiming::START)
        Initialize();
}

// Must run once: it appends meshes, and RefreshShadow finds a layer's settings by the mesh's
// index.
void TextShadow::Initialize()
{
    m_BaseTextMesh = Get<TextMesh>();
    for (std::size_t i = 0; i < m_Settings.Layers.size(); ++i)
        m_ShadowMeshes.push_back(MakeLayer(i));
    RefreshShadow();
    if (const Ref<BoundedText> bounded = Get<BoundedText>())
        bounded->OnTextRefreshed.Add(this, &TextShadow::RefreshShadow);
}

Ref<TextMesh> TextShadow::MakeLayer(std::size_t index)
{
    const Ref<SceneObject> object = World::Current().Create("TextShadow" + std::to_string(index), Owner());
    object->SetLayer(Owner()->Layer());
    const Ref<TextMesh> text = object->AddComponent<TextMesh>();
    text->SetSharedMaterial(m_BaseTextMesh->SharedMaterial());
    text->SetColour(m_Settings.Layers[index].Colour);
    text->SetAlignment(m_BaseTextMesh->Alignment());
    text->SetAnchor(m_BaseTextMesh->Anchor());
    text->SetFontSize(m_BaseTextMesh->FontSize());
    text->SetFontStyle(m_BaseTextMesh->FontStyle());
    text->SetLineSpacing(m_BaseTextMesh->LineSpacing());
    return text;
}

void TextShadow::RefreshShadow()
{
    m_LastRotation = Owner()->Angles().z;
    // Font size 60 over base 30 at character size 5 gives 60 / 30 * 5 / 10 = 1. Without the casts,
    // 30 over 60 would be 0.
    const float scale = m_Settings.BaseFontSize == 0 ? 1
                                                     : float(m_BaseTextMesh->FontSize()) / float(m_Settings.BaseFontSize) *
                                                           m_BaseTextMesh->CharacterSize() / BASE_CHARACTER_SIZE;
    for (std::size_t i = 0; i < m_ShadowMeshes.size(); ++i)
    {
        const Vector3 offset = m_Settings.Layers[i].Offset;
        // The offset is given in world directions: under a text turned by 90 degrees, (1, 0)
        // becomes (0, -1). Depth is neither turned nor scaled.
        Vector3 place = Owner()->DirectionToLocal(Vector3{offset.x, offset.y, 0} * scale);
        place.z = offset.z;
        m_ShadowMeshes[i]->Owner()->SetLocalPosition(place);
        m_ShadowMeshes[i]->SetText(m_BaseTextMesh->Text());
        m_ShadowMeshes[i]->SetFont(m_BaseTextMesh->GetFont());
        m_ShadowMeshes[i]->SetCharacterSize(m_BaseTextMesh->CharacterSize());
    }
}

void TextShadow::SetColor(Colour colour)
{
    for (const Ref<TextMesh>& shadow : m_ShadowMeshes)
        shadow->SetColour(colour);
}

void TextShadow::OnFrame()
{
    // Empty until the first refresh, so nothing runs before Initialize. The tolerance passes over
    // rounding noise.
    if (m_LastRotation && std::abs(*m_LastRotation - Owner()->Angles().z) > 0.001f)
        RefreshShadow();
}
}

/*
 * Shows the stars only in a dialog that passes IS_SHOWN as true, and gives the listed images the
 * style's primary colour. Without a style they keep theirs.
 */
#include "settings/notices/RateThisAppPromptStars.h"

namespace game
{
ENGINE_FIELDS(RateThisAppPromptStars, m_Images)

void RateThisAppPromptStars::OnViewLoaded(const Parameters& parameters)
{
    // Below the title.
    Owner()->SetChildIndex(1);
    Owner()->SetActive(parameters.Get(IS_SHOWN, false));
}

void RateThisAppPromptStars::SetStyle(Ref<PUIStyleResource> style)
{
    for (const Ref<PUIImage>& image : m_Images)
        if (style && image)
            image->SetColour(style->PrimaryColor());
}
}

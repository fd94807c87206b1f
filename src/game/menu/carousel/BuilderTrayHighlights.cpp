/*
 * Lets two star effects burst at the ends of a table after a delay. Init must come first, as it
 * gives the timer its callback; Activate then starts the timer and places the stars, and Play
 * fires when the time is over. Stop ends both a waiting timer and stars already flying.
 */
#include "game/menu/carousel/BuilderTrayHighlights.h"

#include "game/catalogue/Global.h"

namespace game
{
ENGINE_FIELDS(BuilderTrayHighlights, m_LeftStars, m_RightStars)

void BuilderTrayHighlights::Init()
{
    SetAnchors(false);
    m_Timer.m_IsHandlingPauseManager = true;
    m_Timer.m_OnDone = [this] { Play(); };
    Stop();
    m_IsInitialized = true;
}

void BuilderTrayHighlights::Activate(bool isBooklet)
{
    m_Timer.Start(isBooklet ? BOOKLET_DELAY : NORMAL_DELAY);
    SetAnchors(isBooklet);
}

// At the ends of the table, which is long along z. A booklet's is round, and the stars stand closer.
void BuilderTrayHighlights::SetAnchors(bool isBooklet)
{
    const bool isTablet = Global::Device::HasTabletLayout();
    // A booklet on a tablet has its stars at z -6.75 and 6.75, with width 0.95; a layout has them
    // at -8.24 and 8.24 on every device.
    const float end = !isBooklet ? 8.24f : isTablet ? 6.75f : 6;
    const float width = !isBooklet ? 1 : isTablet ? 0.95f : 0.85f;
    const auto place = [&](const Ref<ParticleSystem>& stars, float z)
    {
        if (!stars)
            return;
        stars->Owner()->SetLocalPosition({0, 4, z});
        stars->Owner()->SetLocalScale({width, 1, 1});
    };
    place(m_LeftStars, -end);
    place(m_RightStars, end);
}

void BuilderTrayHighlights::Play()
{
    for (const Ref<ParticleSystem>& stars : {m_LeftStars, m_RightStars})
        if (stars)
            stars->Play();
}

void BuilderTrayHighlights::Stop()
{
    m_Timer.Stop();
    for (const Ref<ParticleSystem>& stars : {m_LeftStars, m_RightStars})
        if (stars)
            stars->StopAndClear();
}
}

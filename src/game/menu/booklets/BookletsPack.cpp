/*
 * Lays out the booklets of one pack, spreads out those that are reached and sees to it that one at
 * a time can be opened. InitBookletsPack builds them and has to run before the rest. ShowBooklets
 * moves the reached ones to their places and darkens the others; as a payoff it runs twice, first
 * without the new ones and then with them. Booklets stay disabled while they move and while one is
 * open, and EnableReached frees them again through OnMoveDone or the close event.
 */
#include "game/menu/booklets/BookletsPack.h"

#include "core/extensions/DelegateExtensions.h"
#include "core/extensions/SceneObjectExtensions.h"
#include "engine/tween/Motions.h"
#include "game/builder/layout/GridLoader.h"
#include "game/catalogue/tables/Blueprints.h"
#include "game/menu/MainMenuTelemetry.h"
#include "game/menu/booklets/Booklet.h"

namespace game
{
using Global::Blueprints;

ENGINE_FIELDS(BookletsPack, m_BookletsPlacers)

namespace
{
constexpr const char* BOOKLETS_PATH = "Prefabs/Booklet/Booklets/BaseBooklet";

// Tries the ids from level 1 upwards and stops at the first gap. With levels 1, 2 and 4 the count
// is 2, and without level 1 it is 0.
int CountLevels(const std::string& packId)
{
    int count = 0;
    while (Blueprints::Contains(Blueprints::MakeId(packId, count + 1)))
        ++count;
    return count;
}
}

void BookletsPack::PutAside(SceneObject& anchor, const SceneObject& place)
{
    // These are local values, so the anchor ends up at the place only if the parents of both lie
    // alike.
    anchor.SetLocalPosition(place.LocalPosition());
    anchor.SetLocalAngles(place.LocalAngles());
}

void BookletsPack::InitBookletsPack(const std::string& packId)
{
    // The list is emptied before its booklets are destroyed, so m_Booklets holds none that are on
    // their way out.
    for (const Ref<Booklet>& booklet : std::exchange(m_Booklets, {}))
        Destroy(booklet->Owner());
    m_PackId = packId;
    m_IsOpen = false;
    m_SelectedBooklet = {};
    // The last entry has to provide an anchor and a start position for each level of the pack.
    const BookletsPalcer& places = m_BookletsPlacers.back();
    for (int level = 1; level <= CountLevels(packId); ++level)
    {
        const Ref<SceneObject> anchor = places.m_BookletsAnchor[level - 1];
        PutAside(*anchor, *places.m_StartPosition[level - 1]);
        const Ref<Booklet> booklet = Instantiate(Load<Booklet>(BOOKLETS_PATH), anchor);
        // Comes before InitBooklet, which remembers the local position as the one to return to on
        // closing.
        ResetLocalValues(booklet->Owner());
        booklet->InitBooklet(packId, level);
        booklet->m_OnBookletOpen.Add(this, &BookletsPack::OnBookletOpen);
        booklet->m_OnBookletClose.Add(this, &BookletsPack::OnBookletClose);
        m_Booklets.push_back(booklet);
    }
}

// Coming and going

void BookletsPack::OnSelected(bool enable, bool instant, bool payoff)
{
    if (enable)
        ShowBooklets(instant, payoff, false);
    else
        HideBooklets();
}

void BookletsPack::ShowBooklets(bool instant, bool payoff, bool force)
{
    // Showing an open pack again does nothing. Only the second pass of a payoff forces its way
    // through, as the first has already set m_IsOpen.
    if (std::exchange(m_IsOpen, true) && !force)
        return;
    const std::vector<std::string> news = Blueprints::GetBlueprintCompletedButNotAquiredbyPack(m_PackId);
    // With a current level of 3 and one new booklet, a payoff first shows 2. The second pass takes
    // nothing off and shows 3.
    const int level = Blueprints::CurrentBlueprintLevel(m_PackId) - (payoff ? int(news.size()) : 0);
    // The bounds hold only if the pack has at least one booklet.
    m_CurrentLevel = std::clamp(level, 1, int(m_Booklets.size()));
    if (payoff)
        for (const std::string& id : news)
        {
            Blueprints::SetAquired(id, true);
            MainMenuTelemetry::SendCreateNewSlotEvent();
        }

    // The places depend on how many are shown: for 2 booklets it is entry 1, with its end
    // positions 0 and 1.
    const BookletsPalcer& places = m_BookletsPlacers[m_CurrentLevel - 1];
    for (int i = 0; i < int(m_Booklets.size()); ++i)
    {
        m_Booklets[i]->SetEnable(false);
        m_Booklets[i]->StartUpdateDarken(i >= m_CurrentLevel);
        if (i >= m_CurrentLevel)
            continue;
        std::function<void()> onDone;
        // Only the last one shown carries the next step, so that step runs once and not for each
        // booklet.
        if (i == m_CurrentLevel - 1)
            onDone = payoff ? std::function<void()>(Bind(this, &BookletsPack::Payoffpart2)) : Bind(this, &BookletsPack::OnMoveDone);
        // Place does not call onDone when instant. A payoff therefore always moves, or its second
        // part would not begin.
        Place(m_Booklets[i], places.m_EndPosition[i], instant && !payoff, onDone);
    }
}

void BookletsPack::Place(Ref<Booklet> booklet, Ref<SceneObject> end, bool instant, std::function<void()> onDone)
{
    const Ref<SceneObject> object = booklet->Owner();
    // Keeps the booklet where it is seen, so the way to local zero below is the visible flight to
    // its new parent.
    object->AttachKeepingWorld(end);
    if (instant)
    {
        object->SetLocalPosition({});
        object->SetLocalAngles({});
        return;
    }
    // Marked as belonging to this pack, so that HideBooklets can stop it. onDone is empty for all
    // but one booklet, hence SafeInvoke.
    Sequence().Append(MoveLocalTo(object, {}, 1)).Join(TurnTo(object, {}, 1)).Of(this).OnComplete([onDone] { SafeInvoke(onDone); });
}

void BookletsPack::HideBooklets()
{
    constexpr float DURATION = 0.5f;
    m_IsOpen = false;
    // Without this, a move still under way could end in Payoffpart2 or OnMoveDone and spread out
    // or enable a pack that has just been hidden.
    Tweens::KillOf(this);
    const BookletsPalcer& places = m_BookletsPlacers.back();
    for (std::size_t i = 0; i < m_Booklets.size(); ++i)
    {
        m_Booklets[i]->SetEnable(false);
        PutAside(*places.m_BookletsAnchor[i], *places.m_StartPosition[i]);
        const Ref<SceneObject> booklet = m_Booklets[i]->Owner();
        booklet->AttachKeepingWorld(places.m_StartPosition[i]);
        Sequence().Append(MoveLocalTo(booklet, {}, DURATION)).Join(TurnTo(booklet, {}, DURATION)).Of(this);
        m_Booklets[i]->StartUpdateDarken(false);
    }
}

void BookletsPack::OnMoveDone()
{
    // The callback is taken out before it runs, so it is called once and may itself set a new one.
    SafeInvoke(std::exchange(m_OnPayoffDone, {}));
    EnableReached();
}

void BookletsPack::EnableReached()
{
    for (int i = 0; i < m_CurrentLevel; ++i)
        m_Booklets[i]->SetEnable(true);
}

// One at a time

void BookletsPack::OpenBooklet(int index, bool instantly)
{
    m_Booklets[index]->Open(instantly);
    // Open already leads to this through its event, but a booklet that is open raises none, and
    // then this line selects it.
    m_SelectedBooklet = m_Booklets[index];
}

void BookletsPack::CloseBooklets()
{
    m_SelectedBooklet = {};
    for (const Ref<Booklet>& booklet : m_Booklets)
        if (booklet->IsOpen())
            booklet->Close();
}

void BookletsPack::OnBookletOpen(Ref<Booklet> booklet)
{
    // The opened one is disabled too. All stay so until OnBookletClose.
    for (const Ref<Booklet>& other : m_Booklets)
        other->SetEnable(false);
    m_SelectedBooklet = booklet;
}

void BookletsPack::OnBookletClose()
{
    EnableReached();
    m_SelectedBooklet = {};
}

void BookletsPack::ResetBlurprint()
{
    if (!m_SelectedBooklet)
        return;
    // The save file goes first, so that the layout generated next cannot pick up the old progress
    // from it.
    GridLoader::DeleteSaveFile(m_SelectedBooklet->BlueprintId());
    m_SelectedBooklet->GenerateBuildMode();
}
}

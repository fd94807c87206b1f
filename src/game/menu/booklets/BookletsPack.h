#pragma once

#include "engine/Engine.h"

namespace game
{
class Booklet;

// All booklets of a pack as one group. When the pack is chosen, those that can be opened spread out, and the others stay behind in
// the dark. One at a time can be open.
class BookletsPack : public Component
{
    ENGINE_CLASS(BookletsPack, Component)

public:
    // Once, when a pack that was shown has come to rest.
    std::function<void()> m_OnPayoffDone;

    Ref<Booklet> SelectedBooklet() const { return m_SelectedBooklet; }
    const std::vector<Ref<Booklet>>& Booklets() const { return m_Booklets; }

    void InitBookletsPack(const std::string& packId);
    // As a payoff, those that are new come after the others.
    void OnSelected(bool enable, bool instant, bool payoff);
    void ShowBooklets(bool instant, bool payoff, bool force);
    void HideBooklets();

    void OpenBooklet(int index, bool instantly);
    void CloseBooklets();
    // The layout of the one that is open begins anew.
    void ResetBlurprint();

protected:
    void OnDestroy() override { m_Booklets.clear(); }

private:
    // Where the booklets are while so many of them are shown: the one at place k is for k + 1. The last one also has the places at which
    // they wait.
    struct BookletsPalcer
    {
        std::vector<Ref<SceneObject>> m_BookletsAnchor, m_StartPosition, m_EndPosition;
        ENGINE_RECORD(m_BookletsAnchor, m_StartPosition, m_EndPosition)
    };

    static void PutAside(SceneObject& anchor, const SceneObject& place);
    void Place(Ref<Booklet> booklet, Ref<SceneObject> end, bool instant, std::function<void()> onDone);
    void Payoffpart2() { ShowBooklets(false, false, true); }
    void OnMoveDone();
    void OnBookletOpen(Ref<Booklet> booklet);
    void OnBookletClose();
    void EnableReached();

    std::vector<BookletsPalcer> m_BookletsPlacers;

    std::string m_PackId;
    std::vector<Ref<Booklet>> m_Booklets;
    Ref<Booklet> m_SelectedBooklet;
    bool m_IsOpen = false;
    // So many are shown.
    int m_CurrentLevel = 0;
};
}

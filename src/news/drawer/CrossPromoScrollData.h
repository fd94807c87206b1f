#pragma once

#include "ui/widgets/lists/ScrollData.h"

namespace game
{
// The games in the drawer: those below that it shows at present. None is ever marked.
class CrossPromoScrollData : public ScrollData
{
    ENGINE_CLASS(CrossPromoScrollData, ScrollData)

public:
    void RefreshComponentList() override;

protected:
    void UnhighlightData(Ref<ScrollDataItem>) override {}
};
}

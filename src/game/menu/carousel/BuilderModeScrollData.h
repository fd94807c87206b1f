#pragma once

#include "ui/widgets/lists/ScrollData.h"

namespace game
{
// The tables of the main menu. One that is out of sight rests; one whose layout is still being loaded works on far away instead.
class BuilderModeScrollData : public ScrollData
{
    ENGINE_CLASS(BuilderModeScrollData, ScrollData)

public:
    void SetComponentVisible(Ref<ScrollDataItem> dataItem, bool isVisible) override;

    // A place where nobody looks, another one each time.
    static Vector3 HiddenPlace();
};
}

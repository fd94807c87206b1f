#include "ads/MainMenuMarketing.h"

namespace game
{
ENGINE_FIELDS(MainMenuMarketing)
}

#include "platform/PemboInternetReachability.h"

namespace game
{
ENGINE_FIELDS(PemboInternetReachability)
}

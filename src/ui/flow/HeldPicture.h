#pragma once

namespace game
{
// From now on, whatever takes long to load is covered by the last picture of the screen before it, and no longer by the loading
// screen: a camera that flies from one to the other seems to pause for a moment, and the world stays the same.
void HoldPictureWhileLoading();
}

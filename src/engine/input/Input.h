#pragma once

#include "engine/input/Contacts.h"

namespace engine
{
enum class eKey
{
    // Escape, acted on when it is released.
    BACK,
    LEFT,
    RIGHT,
    UP,
    DOWN,
    CONFIRM,
    DIGIT_0,
    DIGIT_1,
    DIGIT_2,
    DIGIT_3,
    DIGIT_4,
    DIGIT_5,
    DIGIT_6,
    DIGIT_7,
    DIGIT_8,
    DIGIT_9,
    // Takes the last digit back.
    ERASE,
};

// Fingers, mouse and keys of this frame. Places are in pixels of the game's screen, from the lower left.
//
// The mouse is a finger while its left button is down, and turning its wheel is a pinch of two fingers around the pointer.
// So whoever reads Touches() needs not ask for the mouse.
class Input
{
public:
    // In the order in which they began. One that was lifted and put down again within a frame is there twice.
    static const std::vector<sTouch>& Touches();
    // Switched off, there is one finger at most; others that are down are cancelled.
    static bool IsMultiTouch();
    static void SetMultiTouch(bool isOn);

    static Vector2 MousePosition();

    // So many notches in this frame, above 0 away from the player.
    static float Wheel();

    static bool IsKeyDown(eKey key);
    static bool IsKeyHeld(eKey key);
    static bool IsKeyUp(eKey key);

    // What the window, a script or a test reports. It counts from the next frame on. The numbers of fingers are those of the
    // device, whatever they are.
    static void PressFinger(std::int64_t finger, Vector2 at);
    static void MoveFinger(std::int64_t finger, Vector2 to);
    static void LiftFinger(std::int64_t finger);
    static void PressMouse(int button = 0);
    static void MoveMouse(Vector2 to);
    static void LiftMouse(int button = 0);
    // In notches, above 0 away from the player, which brings things nearer.
    static void TurnWheel(float notches);
    static void PressKey(eKey key);
    static void LiftKey(eKey key);
    // The app loses its fingers and keys, as when it is sent to the background.
    static void CancelAll();
};
}

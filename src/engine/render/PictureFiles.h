#pragma once

#include "engine/resources/ResourceFile.h"

#include <cstdint>
#include <memory>

namespace engine
{
class Texture;

// The pixels of packaged textures. They lie in their files until they are shown. What will be shown soon, other threads decode
// beside the game, and with each frame one of them goes to the card. They have no other copy, and what has not been seen for long
// makes room for others.
class PictureFiles
{
public:
    // So many bytes stay on the card, seen or not: what a child may come back to at any moment.
    static constexpr std::size_t ROOM = 32 << 20;
    // Larger ones stay besides: to read one again takes longer than a frame.
    static constexpr std::size_t LARGEST_TO_GO = 8 << 20;

    // Whether the texture's pixels can wait in this file, and its size: a whole PNG in a folder.
    static bool CanWait(const ResourceFile& file, int& width, int& height);
    static void Add(const Texture& texture, const ResourceFile& file);
    static bool Has(const Texture& texture);
    // It will be shown soon.
    static void Expect(const Texture& texture);
    // Rows from below, four bytes a pixel. Waits for another thread when that is at it. Throws when the file is damaged or gone.
    static std::unique_ptr<std::uint32_t[]> Decode(const Texture& texture);
    // It has pixels of its own from now on, or goes.
    static void Remove(const Texture& texture);

    // Takes one that is ready to the card, before anybody waits for it.
    static void ShowNext();
};
}

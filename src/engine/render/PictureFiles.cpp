#include "engine/render/PictureFiles.h"

#include "engine/base/PerRun.h"
#include "engine/data/Png.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <array>
#include <condition_variable>
#include <fstream>
#include <mutex>
#include <thread>
#include <unordered_map>

namespace engine
{
namespace
{
// The thread rests while so many bytes wait for the card.
constexpr std::size_t MOST_WAITING = 32 << 20;

using Pixels = std::unique_ptr<std::uint32_t[]>;

Pixels Decode(const ResourceFile& file, std::size_t size)
{
    const std::string bytes = file.Bytes();
    Png png(bytes);
    if (std::size_t(png.Width()) * std::size_t(png.Height()) != size)
        throw std::runtime_error("the picture has another size than before");
    auto pixels = std::make_unique_for_overwrite<std::uint32_t[]>(size);
    png.Decode(pixels.get(), Png::eOrder::FROM_BELOW);
    return pixels;
}

struct sPictureFile
{
    enum eState
    {
        IN_FILE,
        DECODING,
        READY,
    };

    const ResourceFile m_File;
    // In pixels.
    const std::size_t m_Size;
    eState m_State = IN_FILE;
    Pixels m_Pixels;
};
using File = std::shared_ptr<sPictureFile>;

// Decodes what will be shown. What was loaded last comes first: the next screen needs it.
class Decoder
{
public:
    void Add(File file)
    {
        const std::lock_guard lock(m_Mutex);
        m_Files.push_back(std::move(file));
        m_HasChanged.notify_all();
        if (!m_Thread.joinable())
            m_Thread = std::jthread([this](const std::stop_token& stop) { Run(stop); });
    }

    bool IsReady(const sPictureFile& file)
    {
        const std::lock_guard lock(m_Mutex);
        return file.m_State == sPictureFile::READY;
    }

    // None when the thread has not come to it, and won't any more.
    Pixels Take(const File& file)
    {
        std::unique_lock lock(m_Mutex);
        std::erase(m_Files, file);
        m_HasChanged.wait(lock, [&] { return file->m_State != sPictureFile::DECODING; });
        if (std::exchange(file->m_State, sPictureFile::IN_FILE) == sPictureFile::READY)
            m_Waiting -= file->m_Size * sizeof(std::uint32_t);
        m_HasChanged.notify_all();
        return std::move(file->m_Pixels);
    }

private:
    void Run(const std::stop_token& stop)
    {
        std::unique_lock lock(m_Mutex);
        while (m_HasChanged.wait(lock, stop, [&] { return !m_Files.empty() && m_Waiting < MOST_WAITING; }))
        {
            const File file = std::move(m_Files.back());
            m_Files.pop_back();
            file->m_State = sPictureFile::DECODING;
            lock.unlock();
            Pixels pixels;
            try
            {
                pixels = Decode(file->m_File, file->m_Size);
            }
            catch (const std::exception&)
            {
                // Whoever needs it tries again, and reports it.
            }
            lock.lock();
            file->m_State = pixels ? sPictureFile::READY : sPictureFile::IN_FILE;
            m_Waiting += pixels ? file->m_Size * sizeof(std::uint32_t) : 0;
            file->m_Pixels = std::move(pixels);
            m_HasChanged.notify_all();
        }
    }

    std::mutex m_Mutex;
    std::condition_variable_any m_HasChanged;
    std::vector<File> m_Files;
    // Bytes that are ready.
    std::size_t m_Waiting = 0;
    // Last, so that it ends before what it uses is gone.
    std::jthread m_Thread;
};

struct sPictures
{
    std::unordered_map<const Texture*, File> m_Files;
    std::vector<Ref<Texture>> m_Unseen;
    Decoder m_Decoder;
};
PerRun<sPictures> s_Pictures;
}

bool PictureFiles::CanWait(const ResourceFile& file, int& width, int& height)
{
    // The width and height come after the name of the first part, most significant byte first.
    constexpr std::string_view BEGINNING("\x89PNG\r\n\x1A\n\0\0\0\x0DIHDR", 16), END = "IEND\xAE\x42\x60\x82";
    std::array<char, 24> first{};
    std::array<char, END.size()> last{};
    std::ifstream bytes(file.Place(), std::ios::binary);
    bytes.read(first.data(), first.size()).seekg(-int(last.size()), std::ios::end).read(last.data(), last.size());
    if (!bytes || !std::string_view(first.data(), first.size()).starts_with(BEGINNING) || std::string_view(last.data(), last.size()) != END)
        return false;
    const auto number = [&](std::size_t at)
    {
        int value = 0;
        for (std::size_t i = at; i < at + 4; ++i)
            value = value << 8 | std::uint8_t(first[i]);
        return value;
    };
    width = number(16);
    height = number(20);
    return width > 0 && height > 0 && width <= Png::LARGEST && height <= Png::LARGEST;
}

void PictureFiles::Add(const Texture& texture, const ResourceFile& file)
{
    const std::size_t size = std::size_t(texture.Width()) * std::size_t(texture.Height());
    const File added(new sPictureFile{.m_File = file, .m_Size = size});
    s_Pictures->m_Files[&texture] = added;
    if (!GraphicsCard::IsThere())
        return;
    s_Pictures->m_Unseen.push_back(const_cast<Texture*>(&texture));
    s_Pictures->m_Decoder.Add(added);
}

bool PictureFiles::Has(const Texture& texture) { return s_Pictures->m_Files.contains(&texture); }

std::unique_ptr<std::uint32_t[]> PictureFiles::Decode(const Texture& texture)
{
    const File& file = s_Pictures->m_Files.at(&texture);
    Pixels pixels = s_Pictures->m_Decoder.Take(file);
    return pixels ? std::move(pixels) : engine::Decode(file->m_File, file->m_Size);
}

void PictureFiles::Remove(const Texture& texture)
{
    const auto found = s_Pictures->m_Files.find(&texture);
    if (found == s_Pictures->m_Files.end())
        return;
    s_Pictures->m_Decoder.Take(found->second);
    s_Pictures->m_Files.erase(found);
}

void PictureFiles::ShowNext()
{
    std::vector<Ref<Texture>>& unseen = s_Pictures->m_Unseen;
    const auto next = std::ranges::find_if(unseen,
                                           [](const Ref<Texture>& texture)
                                           {
                                               const auto found = s_Pictures->m_Files.find(texture ? &*texture : nullptr);
                                               return found != s_Pictures->m_Files.end() && s_Pictures->m_Decoder.IsReady(*found->second);
                                           });
    if (next == unseen.end())
        return;
    const Ref<Texture> texture = *next;
    unseen.erase(next);
    texture->OnCard();
}
}

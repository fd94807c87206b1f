/*
 * Opens films held in memory and decodes their pictures or one of their sounds with FFmpeg,
 * reached through the table of two functions at the end. Open wraps the bytes in a Container,
 * refuses impossible lengths and sizes, and lists the sounds. Decode makes a Decoder with a
 * Container of its own over the same bytes, so each one keeps its own place in the film. Its Next
 * feeds packets to the codec until a frame is out, which ReadPicture or ReadSound then converts.
 * Seek goes back to an earlier picture and leaves it to ReadPicture to drop what comes too soon.
 * What can't be opened ends in an exception.
 */
#include "engine/video/FilmLibrary.h"

extern "C"
{
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>
#include <span>
#include <stdexcept>
#include <string_view>
#include <utility>

namespace engine
{
namespace
{
// A damaged file may claim anything: more pixels than any screen has, half a day, or a sound that no device plays.
constexpr std::int64_t MOST_PIXELS = 4096 * 2304;
// Both in seconds.
constexpr double LONGEST = 1800, LONGEST_SILENCE = 60;
// A sound above it is left out by Sounds, while the film itself stays usable.
constexpr int HIGHEST_RATE = 96000;

// Frees what the library has made.
struct sFree
{
    void operator()(AVIOContext* io) const
    {
        // The library may have put another buffer in place of the first one, so the one to free is
        // the one found here now. Freeing the context doesn't free its buffer.
        av_freep(&io->buffer);
        avio_context_free(&io);
    }
    void operator()(AVFormatContext* container) const { avformat_close_input(&container); }
    void operator()(AVCodecContext* decoder) const { avcodec_free_context(&decoder); }
    void operator()(AVPacket* packet) const { av_packet_free(&packet); }
    void operator()(AVFrame* frame) const { av_frame_free(&frame); }
    void operator()(SwsContext* converter) const { sws_freeContext(converter); }
    void operator()(SwrContext* converter) const { swr_free(&converter); }
};
template <class T>
using Owned = std::unique_ptr<T, sFree>;

// Results of zero and more pass through, since some calls return something useful in them, such as
// the index of a stream.
int Check(int result, const char* what)
{
    if (result >= 0)
        return result;
    char reason[AV_ERROR_MAX_STRING_SIZE]{};
    throw std::runtime_error(std::string(what) + ": " + av_make_error_string(reason, sizeof reason, result));
}

// The old converter serves as long as pictures stay of one kind, which those of a damaged film don't. None for one that can't be shown.
SwsContext* ConverterFor(const AVFrame& frame, int width, int height, SwsContext* old)
{
    // This frees the old converter when it doesn't fit, even if no new one can be made. So the
    // caller must have given up its ownership before.
    SwsContext* const converter = sws_getCachedContext(old, frame.width, frame.height, AVPixelFormat(frame.format), width, height,
                                                       AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!converter)
        return nullptr;
    // Large pictures mean their colours in another way than small ones, unless they say so. A number, since it may be none of those that
    // have a name.
    constexpr int SMALL = 576;
    const int space = std::bit_cast<int>(frame.colorspace);
    // Without a word from the film, a picture 720 high is taken as BT.709 and one 480 high as
    // BT.601; 576 itself still counts as small.
    const bool isNew = space == AVCOL_SPC_BT709 || (space == AVCOL_SPC_UNSPECIFIED && frame.height > SMALL);
    const int* const colours = sws_getCoefficients(isNew ? SWS_CS_ITU709 : SWS_CS_ITU601);
    constexpr int ONE = 1 << 16;
    // The source has the full range only if it says so, and the pixels always get it. Brightness
    // stays at 0, contrast and saturation at 1, which is 1 << 16 in this fixed-point form.
    sws_setColorspaceDetails(converter, colours, std::bit_cast<int>(frame.color_range) == AVCOL_RANGE_JPEG, colours, 1, 0, ONE, ONE);
    return converter;
}

// The file around pictures and sounds, read from memory. Nothing in it can lead to other files.
class Container
{
public:
    // Only a view is kept, so the bytes must outlive the container.
    explicit Container(std::string_view bytes) : m_Bytes(bytes)
    {
        av_log_set_level(AV_LOG_QUIET);
        constexpr int BLOCK = 1 << 15;
        m_Io.reset(avio_alloc_context(static_cast<unsigned char*>(av_malloc(BLOCK)), BLOCK, 0, this, Read, nullptr, Jump));
        AVFormatContext* context = avformat_alloc_context();
        context->pb = m_Io.get();
        AVDictionary* options = nullptr;
        av_dict_set(&options, "format_whitelist", "matroska,webm,mov,mp4", 0);
        // On failure this frees the context itself. That is why m_Context takes it only after the
        // check, and why the options are freed before the check can throw.
        const int result = avformat_open_input(&context, nullptr, nullptr, &options);
        av_dict_free(&options);
        Check(result, "no film that can be read");
        m_Context.reset(context);
        // The head of the file says all, as a rule. To decode its beginning takes fifty times as long.
        if (const auto streams = std::span(context->streams, context->nb_streams); !std::ranges::all_of(streams, IsKnown))
            Check(avformat_find_stream_info(context, nullptr), "nothing to see in it");
    }
    // The reading callbacks hold the address of this object, so a copy would move the place of the
    // original.
    Container(const Container&) = delete;

    AVFormatContext* Get() const { return m_Context.get(); }
    AVFormatContext* operator->() const { return Get(); }
    AVStream* Pictures() const
    {
        // A negative result becomes an exception before it could serve as an index.
        return Get()->streams[Check(av_find_best_stream(Get(), AVMEDIA_TYPE_VIDEO, -1, -1, nullptr, 0), "no pictures")];
    }
    // Open lists the sounds in this order and Decoder picks one by its number in it, so both must
    // go through the same filter.
    std::vector<AVStream*> Sounds() const
    {
        std::vector<AVStream*> sounds;
        for (AVStream* const stream : std::span(Get()->streams, Get()->nb_streams))
            if (const AVCodecParameters& sound = *stream->codecpar; sound.codec_type == AVMEDIA_TYPE_AUDIO &&
                                                                    sound.ch_layout.nb_channels > 0 && sound.sample_rate > 0 &&
                                                                    sound.sample_rate <= HIGHEST_RATE)
                sounds.push_back(stream);
        return sounds;
    }

private:
    static bool IsKnown(const AVStream* stream)
    {
        const AVCodecParameters& parameters = *stream->codecpar;
        return parameters.codec_type == AVMEDIA_TYPE_VIDEO ? parameters.width > 0 : parameters.sample_rate > 0;
    }

    static int Read(void* self, std::uint8_t* to, int count)
    {
        Container& file = *static_cast<Container*>(self);
        // Jump keeps the place within the size, so the subtraction can't wrap around. With 100
        // bytes left and 32768 wanted, 100 are copied, and the next call reports the end.
        const std::size_t there = std::min(file.m_Bytes.size() - file.m_Place, std::size_t(count));
        std::memcpy(to, file.m_Bytes.data() + file.m_Place, there);
        file.m_Place += there;
        return there > 0 ? int(there) : AVERROR_EOF;
    }
    static std::int64_t Jump(void* self, std::int64_t offset, int from)
    {
        Container& file = *static_cast<Container*>(self);
        const std::int64_t size = std::int64_t(file.m_Bytes.size());
        // A question for the size only; the place must not move.
        if (from & AVSEEK_SIZE)
            return size;
        const std::int64_t start = from == SEEK_CUR ? std::int64_t(file.m_Place) : from == SEEK_END ? size : 0;
        // With 1000 bytes, 50 beyond the end leads to 1000, where the next Read finds the end.
        file.m_Place = std::size_t(std::clamp<std::int64_t>(start + offset, 0, size));
        return std::int64_t(file.m_Place);
    }

    std::string_view m_Bytes;
    std::size_t m_Place = 0;
    // Declared before the context, so that it is destroyed after it: closing the film may still
    // need its input.
    Owned<AVIOContext> m_Io;
    Owned<AVFormatContext> m_Context;
};

std::shared_ptr<const sFilm> Open(std::string bytes)
{
    auto film = std::make_shared<sFilm>();
    film->m_Bytes = std::move(bytes);
    // It has to look at the bytes in the film, as the parameter has just been emptied.
    const Container file(film->m_Bytes);
    const AVCodecParameters& pictures = *file.Pictures()->codecpar;
    film->m_Width = pictures.width;
    film->m_Height = pictures.height;
    // The library counts in millionths, so 90500000 are 90.5 seconds. An unknown length is a huge
    // negative number and is refused below.
    film->m_Seconds = double(file->duration) / AV_TIME_BASE;
    if (film->m_Seconds <= 0 || film->m_Seconds > LONGEST || film->m_Width < 1 || film->m_Height < 1 ||
        std::int64_t(film->m_Width) * film->m_Height > MOST_PIXELS)
        throw std::runtime_error("a film has a length and a size, and neither is endless");
    for (const AVStream* const sound : file.Sounds())
    {
        const AVDictionaryEntry* const language = av_dict_get(sound->metadata, "language", nullptr, 0);
        film->m_Sounds.push_back({language ? language->value : "", sound->codecpar->ch_layout.nb_channels, sound->codecpar->sample_rate});
    }
    return film;
}

// Serves either the pictures or one sound, as chosen when it is made. Both reads share m_Frame,
// which each call of Next fills anew.
class Decoder : public FilmDecoder
{
public:
    // A number beyond the list of sounds throws here, before any codec is opened.
    Decoder(std::shared_ptr<const sFilm> film, int sound)
        : m_Film(std::move(film)), m_File(m_Film->m_Bytes),
          m_Stream(sound == FilmReader::PICTURES ? m_File.Pictures() : m_File.Sounds().at(std::size_t(sound)))
    {
        const AVCodec* const codec = avcodec_find_decoder(m_Stream->codecpar->codec_id);
        if (!codec)
            throw std::runtime_error(std::string("nobody here can decode ") + avcodec_get_name(m_Stream->codecpar->codec_id));
        m_Decoder.reset(avcodec_alloc_context3(codec));
        Check(avcodec_parameters_to_context(m_Decoder.get(), m_Stream->codecpar), "damaged");
        // Open has checked only what the head claims; the pictures themselves may turn out larger.
        m_Decoder->max_pixels = MOST_PIXELS;
        // The game needs the other cores.
        m_Decoder->thread_count = 2;
        Check(avcodec_open2(m_Decoder.get(), codec, nullptr), "can't be decoded");
        // What belongs to others is skipped where it lies.
        for (AVStream* const stream : std::span(m_File->streams, m_File->nb_streams))
            stream->discard = stream == m_Stream ? AVDISCARD_DEFAULT : AVDISCARD_ALL;
    }

    bool ReadPicture(sFilmPicture& picture) override;
    bool ReadSound(std::vector<float>& samples) override;
    void Seek(double seconds) override;

private:
    // Decodes the next one into the frame. False at the end.
    bool Next()
    {
        m_HasBegun = true;
        while (true)
        {
            // Asked before more is sent, since one packet may yield several frames, or none yet.
            // Errors other than the end just lead on to the next packet, so damaged parts are
            // passed over.
            const int result = avcodec_receive_frame(m_Decoder.get(), m_Frame.get());
            if (result >= 0)
                return true;
            if (result == AVERROR_EOF)
                return false;
            // At the end of the file an empty packet tells the codec to give out the frames it
            // still holds. After the last of them it reports the end, which stops the loop.
            if (av_read_frame(m_File.Get(), m_Packet.get()) < 0)
                avcodec_send_packet(m_Decoder.get(), nullptr);
            else
            {
                if (m_Packet->stream_index == m_Stream->index)
                    avcodec_send_packet(m_Decoder.get(), m_Packet.get());
                // Each packet read must be let go before the next one, whether it was used or not.
                av_packet_unref(m_Packet.get());
            }
        }
    }
    double Seconds(std::int64_t time) const { return double(time) * av_q2d(m_Stream->time_base); }
    // A film's clock needn't begin at 0. Times given out count from here, and Seek adds it again.
    double Start() const { return m_File->start_time == AV_NOPTS_VALUE ? 0 : double(m_File->start_time) / AV_TIME_BASE; }

    // These three are made in this order and destroyed in reverse: the file views the bytes of the
    // film, and the stream belongs to the file.
    const std::shared_ptr<const sFilm> m_Film;
    const Container m_File;
    AVStream* const m_Stream;
    Owned<AVCodecContext> m_Decoder;
    const Owned<AVPacket> m_Packet{av_packet_alloc()};
    const Owned<AVFrame> m_Frame{av_frame_alloc()};
    Owned<SwsContext> m_ToPixels;
    Owned<SwrContext> m_ToSamples;
    // What is shown before it, or heard, is skipped.
    double m_From = 0;
    bool m_HasBegun = false, m_IsHeard = false;
};

bool Decoder::ReadPicture(sFilmPicture& picture)
{
    const AVFrame& frame = *m_Frame;
    const int width = m_Film->m_Width, height = m_Film->m_Height;
    // Drops pictures that are over by m_From. After a seek to 10, one at 9.95 that lasts 0.04 is
    // dropped, while one at 9.98 is still showing at 10 and is kept.
    do
    {
        if (!Next())
            return false;
        picture.m_Time = Seconds(frame.best_effort_timestamp) - Start();
        m_ToPixels.reset(ConverterFor(frame, width, height, m_ToPixels.release()));
    } while (!m_ToPixels || picture.m_Time + Seconds(frame.pkt_duration) <= m_From);

    picture.m_Pixels.resize(std::size_t(width) * std::size_t(height));
    // From the last row of the memory up, since ours begin with the lowest of the picture.
    const int row = width * int(sizeof(Colour32));
    // With rows of 16 bytes and a height of 3, writing starts at byte 32 and goes on at 16 and 0.
    std::uint8_t* const to[] = {reinterpret_cast<std::uint8_t*>(picture.m_Pixels.data()) + std::ptrdiff_t(row) * (height - 1)};
    const int steps[] = {-row};
    sws_scale(m_ToPixels.get(), frame.data, frame.linesize, 0, frame.height, to, steps);
    return true;
}

bool Decoder::ReadSound(std::vector<float>& samples)
{
    if (!Next())
        return false;
    // As the head of the film says, whatever comes.
    const AVCodecParameters& sound = *m_Stream->codecpar;
    // One channel stays one; more than two are mixed down to two.
    const int channels = std::min(sound.ch_layout.nb_channels, 2);
    const Owned<AVFrame> heard(av_frame_alloc());
    av_channel_layout_default(&heard->ch_layout, channels);
    heard->sample_rate = sound.sample_rate;
    heard->format = AV_SAMPLE_FMT_FLT;
    // Of another kind than those before, or the first.
    if (!m_ToSamples || swr_convert_frame(m_ToSamples.get(), heard.get(), m_Frame.get()) < 0)
    {
        // A fresh converter sets itself up from the two frames. If that fails too, the call yields
        // no samples but still returns true, so that the reader goes on to the next frame.
        m_ToSamples.reset(swr_alloc());
        if (swr_convert_frame(m_ToSamples.get(), heard.get(), m_Frame.get()) < 0)
            heard->nb_samples = 0;
    }
    // It may begin later than the pictures.
    const double silence = std::exchange(m_IsHeard, true) ? 0 : std::max(Seconds(m_Frame->best_effort_timestamp) - Start(), 0.0);
    if (silence > LONGEST_SILENCE)
        throw std::runtime_error("its sound begins too late");
    // Half a second at 48000 with two channels gives 24000 * 2 zeros. Rounding comes before the
    // channels are multiplied in, or left and right could change places.
    samples.assign(std::size_t(silence * sound.sample_rate) * std::size_t(channels), 0);
    const float* const from = reinterpret_cast<const float*>(heard->data[0]);
    // The count is per channel, and the channels lie interleaved in one block.
    samples.insert(samples.end(), from, from + std::ptrdiff_t(heard->nb_samples) * channels);
    return true;
}

void Decoder::Seek(double seconds)
{
    m_From = seconds;
    // In a file of one piece, the library would end behind all pictures.
    if (seconds <= 0 && !m_HasBegun)
        return;
    // To the last picture before it that stands for itself.
    const std::int64_t place = std::llround((seconds + Start()) / av_q2d(m_Stream->time_base));
    av_seek_frame(m_File.Get(), m_Stream->index, place, AVSEEK_FLAG_BACKWARD);
    // Frames from the old place would come out first otherwise. It also lets a decoder that has
    // reached the end go on.
    avcodec_flush_buffers(m_Decoder.get());
}

std::unique_ptr<FilmDecoder> Decode(std::shared_ptr<const sFilm> film, int sound)
{
    return std::make_unique<Decoder>(std::move(film), sound);
}
}
}

// The declaration in the header makes it visible outside; a constant alone would stay private to
// this file.
const engine::sFilmLibrary FILM_LIBRARY{.m_Open = engine::Open, .m_Decode = engine::Decode};

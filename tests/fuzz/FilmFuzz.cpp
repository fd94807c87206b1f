// Films that were damaged on their way: all their pictures and sounds are decoded.
#include "engine/video/Film.h"
#include "tests/fuzz/Fuzz.h"

using namespace engine;

static const Reader s_Film("Film",
                           [](std::string_view bytes)
                           {
                               // A runtime_error is the accepted answer to damaged bytes and ends
                               // the attempt quietly. Other exceptions are not caught here.
                               try
                               {
                                   const auto film = sFilm::Open(std::string(bytes));
                                   FilmReader pictures(film);
                                   sFilmPicture picture;
                                   // Stops after 30 pictures to keep a run short. A picture whose
                                   // pixels do not match the width and height of the film ends the
                                   // program at once.
                                   for (int i = 0; i < 30 && pictures.ReadPicture(picture); ++i)
                                       if (picture.m_Pixels.size() != std::size_t(film->m_Width) * std::size_t(film->m_Height))
                                           __builtin_trap();
                                   // Reads once more after a jump to the middle, which leaves the
                                   // order of the pictures.
                                   pictures.Seek(film->m_Seconds / 2);
                                   pictures.ReadPicture(picture);
                                   std::vector<float> samples;
                                   for (std::size_t sound = 0; sound < film->m_Sounds.size(); ++sound)
                                   {
                                       // Each sound is read by a reader of its own, at most 100
                                       // times.
                                       FilmReader reader(film, int(sound));
                                       for (int i = 0; i < 100 && reader.ReadSound(samples); ++i)
                                           ;
                                   }
                               }
                               catch (const std::runtime_error&)
                               {
                               }
                           });

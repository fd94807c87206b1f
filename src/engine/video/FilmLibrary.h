#pragma once

#include "engine/video/Film.h"

namespace engine
{
// Decodes the pictures of a film, or one of its sounds; see FilmReader.
class FilmDecoder
{
public:
    virtual ~FilmDecoder() = default;
    virtual bool ReadPicture(sFilmPicture& picture) = 0;
    virtual bool ReadSound(std::vector<float>& samples) = 0;
    virtual void Seek(double seconds) = 0;
};

// What reads films needs eighty libraries of others, which would hold up each start of the game. So it is a library of its own, in
// src/films, and the first film brings it in.
struct sFilmLibrary
{
    std::shared_ptr<const sFilm> (*m_Open)(std::string bytes);
    std::unique_ptr<FilmDecoder> (*m_Decode)(std::shared_ptr<const sFilm> film, int sound);
};
}

// By which the game finds it there.
extern "C" const engine::sFilmLibrary FILM_LIBRARY;

// Finding and reading packaged resources, and writing pictures.
#include "bench/Measure.h"
#include "engine/Engine.h"
#include "engine/data/Picture.h"
#include "engine/resources/ResourceFolders.h"
#include "engine/resources/TextAsset.h"

namespace game
{
using namespace bench;

// Times lookups of resources by path, then the reading of templates from their files. The lookups
// go through the shared Load, 10,000 at a time, because a single one is too short to time. Each
// reading builds a ResourceSet of its own and closes it afterwards, so nothing that an earlier
// pass has read can shorten the next.
MEASURE(Resources)
{
    World world;
    int found = 0;
    const auto look = [&](std::string_view path)
    {
        return Median(21,
                      [&]
                      {
                          return Time(
                              [&]
                              {
                                  for (int i = 0; i < 10000; ++i)
                                      found += bool(Load<TextAsset>(path));
                              });
                      });
    };
    Report("10,000 misses", look("Audio/Music/Menu/Theme"), "ms", 1);
    // This path exists as a SceneObject, which the hits below load, so here only the kind that is
    // asked for makes the lookup fail.
    Report("10,000 misses by kind only", look("Bench/Piece"), "ms", 1);
    const auto hit = [&]
    {
        for (int i = 0; i < 10000; ++i)
            found += bool(Load<SceneObject>("Bench/Piece"));
    };
    Report("10,000 hits", Median(21, [&] { return Time(hit); }), "ms", 1);

    const auto read = [&]
    {
        ResourceSet fresh;
        fresh.Add(ResourceFolders().back());
        // Only Find is timed: adding the folder and closing the set stay outside.
        const double time = Time([&] { fresh.Find("Bench/Piece", KIND<SceneObject>); });
        fresh.Close();
        return time;
    };
    Report("a template with three objects read", Median(51, read), "ms", 0.5);

    // With the models and pictures that they show.
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::recursive_directory_iterator(ResourceFolders().front()))
        if (file.path().extension() == ".template")
            names.push_back(file.path().lexically_relative(ResourceFolders().front()).replace_extension().generic_string());
    // Within one pass all names share one set, and the next pass begins again with an empty one.
    const auto readAll = [&]
    {
        ResourceSet fresh;
        fresh.Add(ResourceFolders().front());
        const double time = Time(
            [&]
            {
                for (const std::string& name : names)
                    fresh.Find(name, KIND<SceneObject>);
            });
        fresh.Close();
        return time;
    };
    Report("all templates of the game read", Median(3, readAll), "ms", 1500);
}

// The game stands still while it saves a photo, which has six times as many pixels.
MEASURE(Photo)
{
    const Picture picture = ReadPicture(ResourceFolders().front().parent_path() / "content/readme/railway.jpg");
    Report("half a million pixels written as PNG", Median(11, [&] { return Time([&] { EncodePng(picture); }); }), "ms", 100);
}
}

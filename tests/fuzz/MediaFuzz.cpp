// Sounds, models and archives that were damaged on their way.
#include "engine/audio/ClipSamples.h"
#include "engine/data/Zip.h"
#include "engine/render/Mesh.h"
#include "engine/resources/ResourceFile.h"
#include "tests/fuzz/Fuzz.h"

namespace engine
{
Held<Mesh> ReadModel(const ResourceFile& file);

// A runtime error counts as a refusal. Anything else that is thrown leaves the lambda and ends the
// run.
static const Reader s_Sound("Sound",
                            [](std::string_view bytes)
                            {
                                try
                                {
                                    ClipSamples(std::string(bytes)).WaitUntilReady();
                                }
                                catch (const std::runtime_error&)
                                {
                                }
                            });

static const Reader s_Model("Model",
                            [](std::string_view bytes)
                            {
                                try
                                {
                                    // One fixed name, so each model replaces the one before. The
                                    // path is then split again, as ReadModel wants a folder and a
                                    // name within it.
                                    const auto file = FileWith(bytes, "Model.glb");
                                    const Held<Mesh> mesh = ReadModel({file.parent_path(), file.filename()});
                                    // Corners are indices into the vertices: with 3 vertices, 0 to
                                    // 2 are fine and 3 traps. A trap is no exception, so the catch
                                    // below cannot take it for a refusal.
                                    for (const std::uint32_t corner : mesh->Triangles())
                                        if (corner >= mesh->Vertices().size())
                                            __builtin_trap();
                                }
                                catch (const std::exception&)
                                {
                                }
                            });

static const Reader s_Zip("Zip",
                          [](std::string_view bytes)
                          {
                              try
                              {
                                  // At most 100 entries with 100 reads of 4096 bytes each are
                                  // asked for, which is 409,600 bytes for one entry and 40,960,000
                                  // for one input. An empty part ends its entry early, and a
                                  // ZipError ends the whole input as a refusal.
                                  ZipReader zip(FileWith(bytes));
                                  // A few bytes can hold a mountain of zeros; whoever unpacks it asks for so much at a time.
                                  for (int entries = 0; entries < 100 && zip.Next(); ++entries)
                                      for (int parts = 0; parts < 100 && !zip.Read(4096).empty(); ++parts)
                                          ;
                              }
                              catch (const ZipError&)
                              {
                              }
                          });
}

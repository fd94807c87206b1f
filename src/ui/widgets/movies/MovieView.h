#pragma once

#include "ui/flow/View.h"
#include "ui/widgets/movies/MovieResource.h"

namespace game
{
// Stands for one film of the device's player among the screens: opened, it has it played.
class MovieView : public View
{
    ENGINE_CLASS(MovieView, View)

public:
    static constexpr const char* VIDEO_RESOURCE_KEY = "VIDEO_RESOURCE";

    void OnViewLoaded(const Parameters& parameters) override;

protected:
    void OnViewOpened() override;
    void OnViewClosed() override;
    virtual void Play(Ref<MovieResource> resource);

    // A parameter takes its place.
    Ref<MovieResource> m_VideoResource;
};
}

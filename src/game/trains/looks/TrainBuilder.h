#pragma once

#include "core/notifications/Observer.h"
#include "engine/render/Renderer.h"

namespace game
{
class AutoLoader;
class Loader;

// Puts the visible parts of a car together: an engine or a wagon of which only the name is known.
class TrainBuilder : public Observer
{
    ENGINE_CLASS(TrainBuilder, Observer)

public:
    // By the name of a member of eEngineId or eWagonId. Overrides call the base last.
    virtual void Initialize(const std::string& trainId);
    void ShowRenderers() { EnableRenderers(true); }
    void HideRenderers() { EnableRenderers(false); }
    void SetHighLightLayerStatus(bool isHighLighted);

protected:
    void OnCreate() override;

    Ref<SceneObject> LoadBody(const std::string& key);
    void Collect(const std::vector<Ref<Renderer>>& renderers);
    // The loader, when the news is that one of m_AutoLoaders has finished.
    static Ref<AutoLoader> LoaderThatFinished(Ref<ISubject> subject, const Value& arguments);

    std::vector<Ref<Renderer>> m_Renderers;

private:
    void EnableRenderers(bool isEnabled);
    void SaveInitialRendererLayers();

    Ref<SceneObject> m_BodyAnchor;
    Ref<Loader> m_BodyLoader;
    // Parts that come by themselves, such as the chassis.
    std::vector<Ref<AutoLoader>> m_AutoLoaders;

    // In the order of the renderers. Those that came later have none.
    std::vector<int> m_RendererInitialLayers;
    bool m_RendererSetToHighLightedLayer = false;
};
}

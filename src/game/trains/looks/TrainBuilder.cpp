/*
 * Collects the renderers of a car and switches them as one. Derived builders load the body, add
 * further renderers and call Initialize last, which saves the layer of each renderer by its index.
 * The highlight relies on these indices, so the list of renderers may only grow at its end.
 */
#include "game/trains/looks/TrainBuilder.h"

#include "core/notifications/Notification.h"
#include "engine/scene/Layers.h"
#include "game/grid/pieces/GridObjectComponent.h"
#include "ui/loading/AutoLoader.h"

namespace game
{
ENGINE_FIELDS(TrainBuilder, m_BodyAnchor, m_BodyLoader, m_AutoLoaders)

void TrainBuilder::OnCreate()
{
    Super::OnCreate();
    // Builders hear through OnNotify when a part has arrived that loads by itself.
    for (const Ref<AutoLoader>& loader : m_AutoLoaders)
        if (loader)
            loader->RegisterObserver(this);
}

void TrainBuilder::Initialize(const std::string&)
{
    SaveInitialRendererLayers();
    // A highlight asked for before there were layers has only set the flag; here it takes effect.
    SetHighLightLayerStatus(m_RendererSetToHighLightedLayer);
}

Ref<SceneObject> TrainBuilder::LoadBody(const std::string& key)
{
    const Ref<SceneObject> body = m_BodyLoader->LoadAndAssignAssetAsChildren(key, m_BodyAnchor, sAssignment::ToParent(true, true));
    // Takes all renderers below the anchor, so also those that were there before the body.
    Collect(m_BodyAnchor->GetAllBelow<Renderer>(true));
    return body;
}

// Appends without a look for duplicates; a renderer handed in twice is in the list twice.
void TrainBuilder::Collect(const std::vector<Ref<Renderer>>& renderers)
{
    m_Renderers.insert(m_Renderers.end(), renderers.begin(), renderers.end());
}

Ref<AutoLoader> TrainBuilder::LoaderThatFinished(Ref<ISubject> subject, const Value& arguments)
{
    const auto news = arguments.Get<sNotification>();
    // The key is checked first, so other news from a loader gives nothing too.
    return news && news->Key == AutoLoader::AUTO_LOAD_COMPLETE_KEY ? Cast<AutoLoader>(subject) : nullptr;
}

void TrainBuilder::EnableRenderers(bool isEnabled)
{
    for (const Ref<Renderer>& renderer : m_Renderers)
        if (renderer)
            renderer->SetEnabled(isEnabled);
}

void TrainBuilder::SaveInitialRendererLayers()
{
    m_RendererInitialLayers.clear();
    for (const Ref<Renderer>& renderer : m_Renderers)
        m_RendererInitialLayers.push_back(renderer->Owner()->Layer());
}

void TrainBuilder::SetHighLightLayerStatus(bool isHighLighted)
{
    m_RendererSetToHighLightedLayer = isHighLighted;
    // Counts the saved layers, not the renderers: with 10 saved and 3 that came later, indices 0
    // to 9 change and the last 3 keep their layer.
    for (std::size_t i = 0; i < m_RendererInitialLayers.size(); ++i)
        if (m_Renderers[i])
            m_Renderers[i]->Owner()->SetLayer(isHighLighted ? LayerNumber(GridObjectComponent::HIGHLIGHTED_LAYER)
                                                            : m_RendererInitialLayers[i]);
}
}

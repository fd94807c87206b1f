/*
 * Puts the saved screenshot of a blueprint onto a renderer's material, with a file name made of
 * the pack name, a fixed middle part and the image id, looked up in the screenshot folder below
 * the data folder.
 */
#include "game/builder/blueprints/BluePrintMapRenderer.h"

#include "core/files/ImageManager.h"
#include "engine/data/DataFolder.h"
#include "game/catalogue/tables/Blueprints.h"

namespace game
{
ENGINE_FIELDS(BluePrintMapRenderer, m_BlueprintMapRenderer)

void BluePrintMapRenderer::SetBlueprintTexture(const std::string& packName, const std::string& imageId)
{
    using Global::Blueprints;
    const Held<Texture> picture = ImageManager::LoadTextureFromDisk(DataFolder() / Blueprints::BLUEPRINT_SCREENSHOT_SAVE_PATH,
                                                                    packName + Blueprints::BlueprintBaseID + imageId);
    if (picture)
        m_BlueprintMapRenderer->OwnMaterial()->SetTexture(picture);
}
}

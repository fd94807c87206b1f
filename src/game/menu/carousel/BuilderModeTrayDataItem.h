#pragma once

#include "engine/scene/Routine.h"
#include "ui/widgets/lists/ScrollDataItem.h"

namespace game
{
class Booklet;
class BuilderMode;
class ColorRampBlendHandler;

// One table of the main menu, with a layout of the child's own or a booklet on it.
class BuilderModeTrayDataItem : public ScrollDataItem
{
    ENGINE_CLASS(BuilderModeTrayDataItem, ScrollDataItem)

public:
    enum class ItemType
    {
        NONE = 0,
        BUILDER_MODE = 1,
        BOOKLET = 4,
    };

    // A layout, which is there when this returns, and on its table some frames later.
    void Initialize(const std::string& builderModeId);
    // The same when it comes near. Until then its table stays empty.
    void Expect(const std::string& builderModeId) { Become(ItemType::BUILDER_MODE, builderModeId); }
    // The one that the child comes back from.
    void InitializeWithBuilderMode(Ref<BuilderMode> builderMode);
    void InitializeWithBooklet(const std::string& storePackName, int level);

    // Makes the layout, unless there is one.
    void GenerateBuilderMode();
    void DestroyBuilderMode();

    ItemType DataItemType() const { return m_ItemType; }
    // Those of the layout; else the one it was given.
    const std::string& ItemId() const override;
    Ref<game::BuilderMode> GetBuilderMode() const { return m_BuilderMode; }
    Ref<game::Booklet> GetBooklet() const { return m_Booklet; }
    Ref<SceneObject> TableTransform() const { return m_TableTransform; }

private:
    // Layouts are loaded side by side, so that the pieces of one don't meet those of another.
    static constexpr float BUILDER_MODE_LOADING_POSITION_OFFSET = 100;

    void Become(ItemType type, const std::string& itemId);
    Routine GenerateBuilderModeRoutine();
    // Its middle comes to the middle of the table.
    void Attach();
    void GenerateTable();

    Ref<SceneObject> m_BuilderModeContainer, m_BookletContainer;
    Ref<Collider> m_BuilderModeCollider, m_BookletCollider;
    Ref<SceneObject> m_BuilderModeTableAnchor, m_BookletTableAnchor;

    ItemType m_ItemType = ItemType::NONE;
    Ref<game::BuilderMode> m_BuilderMode;
    std::string m_AssignedBuilderModeId;
    StartedRoutine m_BuilderModeLoadingRoutine;
    Ref<game::Booklet> m_Booklet;
    Ref<SceneObject> m_TableTransform;
    Ref<ColorRampBlendHandler> m_TableCarpetColorRampBlendHandler;
};
}

/*
 * Checks how a picture is fitted into a frame, and how the photo view reacts to photos that are
 * chosen or taken. The first test builds a small template and reads back the part of each picture
 * that lies in the frame. The others launch the photo view with the device calls answered in the
 * fixture: a tap asks for a photo, the answer posts a size back, and a second call fills the
 * texture. The size is read when the call comes, so it has to be set before the tap.
 */
#include "game/menu/photo/PhotoModule.h"

#include "core/singletons/CoreServices.h"
#include "engine/device/DeviceCalls.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "game/menu/photo/CameraCaptureMask.h"
#include "game/menu/photo/CameraTexture.h"
#include "game/menu/photo/PictureContainer.h"
#include "localization/LocalizationService.h"
#include "tests/game/menu/MenuTest.h"
#include "ui/cameras/CameraManager.h"

namespace game
{
// Numbers its pixels by their places.
Held<Texture> NumberedPicture(int width, int height)
{
    const Held<Texture> picture = Texture::Make(width, height);
    // A channel holds 0 to 255, so places stay distinct only in pictures of up to 256 pixels a
    // side; the widest one used here has 200.
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            picture->SetPixel(x, y, {std::uint8_t(x), std::uint8_t(y), 0, 255});
    return picture;
}

TEST_F(GameTest, PicturesOfTheCameraFillTheFrameAndOthersLieInside)
{
    ReplaceResource("Framed.template", R"({ "children": [
        { "name": "Frame", "components": [{ "type": "BoxCollider", "m_Size": [10, 5, 1] }] },
        { "name": "Picture", "components": [
            { "type": "MeshRenderer", "m_Mesh": "Models/Shapes/Quad", "m_Materials": ["Materials/Menu/Picture"] }, { "type": "BoxCollider" },
            { "type": "CameraCaptureMask", "m_ImageWidth": 20, "m_ImageHeight": 2.5 },
            { "type": "PictureContainer", "m_BoundingBox": "../Frame", "m_CameraCaptureMask": "." }] }] })");
    const auto container = Instantiate(Load<SceneObject>("Framed"))->Child("Picture")->Get<PictureContainer>();
    struct sCase
    {
        int m_Width, m_Height;
        bool m_IsFromCamera;
        Vector3 m_Scale;
        // What lies in the frame: its size, and where it begins.
        int m_PartWidth, m_PartHeight, m_X, m_Y;
    };
    // The frame is 10 by 5. The square camera picture grows to 10 by 10, so 10 pixels make one
    // unit and the frame holds 50 of its 100 rows, from row 25 on. The one of 200 by 50 becomes 20
    // by 5 and loses 50 columns on either side. Without the camera flag the whole picture stays,
    // the square one at 5 by 5.
    for (const sCase& c : {sCase{100, 100, false, {5, 5, 1}, 100, 100, 0, 0}, sCase{100, 100, true, {10, 10, 1}, 100, 50, 0, 25},
                           sCase{200, 100, false, {10, 5, 1}, 200, 100, 0, 0}, sCase{200, 50, true, {20, 5, 1}, 100, 50, 50, 0}})
    {
        container->SetTexture(NumberedPicture(c.m_Width, c.m_Height), c.m_IsFromCamera);
        EXPECT_EQ(container->Owner()->LocalScale(), c.m_Scale) << c.m_Width;
        const Held<Texture> part = container->GetTexture();
        EXPECT_EQ(part->Width(), c.m_PartWidth);
        EXPECT_EQ(part->Height(), c.m_PartHeight);
        // The first pixel still carries its old place in red and green, which tells where the part
        // was cut out.
        EXPECT_EQ(part->Pixel(0, 0).r, c.m_X);
        EXPECT_EQ(part->Pixel(0, 0).g, c.m_Y);
    }
    // The last case has left a scale of 20 by 5. Divided by the mask's 20 by 2.5 that gives 1 and
    // 2, and the offset of -0.5 is half of 1 - 2, which keeps the pattern centred.
    const Ref<Material> material = container->Get<MeshRenderer>()->OwnMaterial();
    EXPECT_EQ(material->TextureScale(), (Vector2{1, 2})) << "a pattern that keeps its size";
    EXPECT_EQ(material->TextureOffset(), (Vector2{0, -0.5f}));
}

class PhotoModuleTest : public MenuTest
{
protected:
    PhotoModuleTest()
    {
        CoreServices::Set<ILocalizationService>(std::make_shared<LocalizationService>());
        DeviceCalls::Set("com.Photo.PhotoPicker", "ChoosePhoto",
                         [this](const DeviceArguments&)
                         {
                             PostMessage("PhotoModule", "ChoosePhotoSucceed", m_Size);
                             return Value();
                         });
        // Fills the texture that the module hands over, so the colour proves later that this very
        // texture is shown.
        DeviceCalls::Set("com.Photo.PhotoPicker", "PhotoModuleBindTexture",
                         [](const DeviceArguments& in)
                         {
                             in.Get<Ref<Texture>>(0)->Fill({1, 2, 3, 255});
                             return Value();
                         });
        // As the app's start does.
        CameraManager::Instance();
        FlowManager::Instance()->Launch("XML/Flow", "PHOTO_MODULE");
        Run(10);
        m_Module = FlowManager::Instance()->CurrentView()->Get<PhotoModule>();
    }
    ~PhotoModuleTest() override { CoreServices::Set<ILocalizationService>(nullptr); }

    Ref<SceneObject> Part(const char* path) { return m_Module->Owner()->Child(path); }
    Ref<Texture> Shown() { return Part("Picture")->Get<MeshRenderer>()->OwnMaterial()->GetTexture(); }
    void Choose(const char* size)
    {
        m_Size = size;
        Touch("tap Choose");
        Run(5);
    }

    std::string m_Size;
    Ref<PhotoModule> m_Module;
};

TEST_F(PhotoModuleTest, ShowsWhatTheFamilyHasChosen)
{
    EXPECT_FALSE(Part("Camera")->IsActive()) << "this device has none";
    Choose("8;4");
    ASSERT_TRUE(Shown());
    EXPECT_EQ(Shown()->Pixel(7, 3), (Colour32{1, 2, 3, 255}));
    EXPECT_EQ(m_Module->GetFinalPicture()->Width(), 8);
    const Ref<Texture> before = Shown();
    // A height of zero, a width that is no number and a missing height: each must leave the old
    // picture in place and open a prompt, and together they leave three log entries.
    for (const char* size : {"8;0", "x;4", "8"})
    {
        Choose(size);
        EXPECT_EQ(Shown(), before) << size;
        EXPECT_EQ(FlowManager::Instance()->CurrentView()->Key(), "DIALOG_PROMPT") << size;
        // The prompt is the current view by now and has to go before the next tap on Choose.
        FlowManager::Instance()->TriggerAction("CLOSE");
        Run(20);
    }
    EXPECT_EQ(TakeLogged().size(), 3u);
    m_Module->RetryPicture();
    EXPECT_FALSE(Shown());
}

TEST_F(PhotoModuleTest, AsksAfterTheFlashWhetherThePhotoIsGood)
{
    // The two parts follow one another: after Run(2) only the flash is up, and after 20 more it
    // has faded to an alpha of 0 and the question is there.
    m_Module->TakePicture();
    Run(2);
    EXPECT_TRUE(Part("Flash")->IsActive());
    EXPECT_FALSE(Part("Question")->IsActive());
    Run(20);
    EXPECT_EQ(Part("Flash")->Get<MeshRenderer>()->OwnMaterial()->GetColour().a, 0);
    EXPECT_TRUE(Part("Question")->IsActive());
    Touch("tap Question/Accept");
    Run(2);
    EXPECT_FALSE(Part("Question")->IsActive());
}
}

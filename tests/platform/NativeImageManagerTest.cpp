/*
 * Tests saving a picture to the device's gallery, with the device's side played by DeviceCalls.
 * Save hooks both callbacks to m_Log, hands over a small texture and runs two frames, so that the
 * outcome can be read as text from Log and as file names from Saved. Tests replace single device
 * calls to refuse permission, raise the system's version or spoil the gallery's path.
 */
#include "platform/NativeImageManager.h"

#include "engine/data/Dates.h"
#include "engine/data/Files.h"
#include "engine/device/DeviceCalls.h"
#include "tests/support/GameTest.h"

namespace game
{
// The family's pictures lie in the run's own folder.
class NativeImageManagerTest : public GameTest
{
protected:
    void Save(const char* name)
    {
        NativeImageManager::Instance()->ImageSaveResultCallback = [this](NativeImageManager::eImageSaveResult result)
        { m_Log += std::string(NameOf(result)) + " "; };
        NativeImageManager::Instance()->OnPhotosAuthorization = [this](Permissions::eStatusType status)
        { m_Log += "asked:" + std::string(NameOf(status)) + " "; };
        NativeImageManager::Instance()->SaveImageToLibrary(m_Picture, name);
        Run(2);
    }
    // The names of what has been saved.
    static std::string Saved()
    {
        std::string names;
        const std::filesystem::path gallery = DeviceCalls::Ask<std::string>("com.NativeImages.NativeImageManager", "GetPhotoGalleryPath");
        for (const auto& file : ListFiles(gallery / "Sharing"))
            names += file.filename().string() + " ";
        return names;
    }
    // Empties the log as it reads it, so each check covers what has happened since the one before.
    std::string Log() { return std::exchange(m_Log, ""); }

    const Held<Texture> m_Picture = Texture::Make(2, 2);
    std::string m_Log;
};

TEST_F(NativeImageManagerTest, PicturesAreNamedAfterTheTimeUnlessTheyHaveAName)
{
    Save("photo_");
    Save("mine.png");
    EXPECT_EQ(Log(), "SUCCESS SUCCESS ");
    // The picture without a name of its own gets the local time and .png added, while mine.png is
    // kept as given. The list runs by name, not in the order of saving.
    EXPECT_EQ(Saved(), "mine.png photo_" + DateText(ToLocal(UtcNow()), "yyyy-MM-dd_HH-mm-ss") + ".png ");
}

TEST_F(NativeImageManagerTest, APictureWaitsForThePermission)
{
    bool isAllowed = false;
    // Reads isAllowed anew at each call, so setting it later in the test changes the device's
    // reply.
    DeviceCalls::Set("com.Permissions.Permissions", "CheckPermission", [&](const DeviceArguments&) { return Value(isAllowed); });
    DeviceCalls::Set("com.Permissions.Permissions", "RequestPermission",
                     [&](const DeviceArguments& in)
                     {
                         EXPECT_EQ(in.Get<int>(0), 7) << "the storage";
                         // The reply is matched by its exact spelling: "granted" in small letters
                         // comes out as UNKNOWN, and nothing is saved.
                         PostMessage(in.Text(1), in.Text(2), isAllowed ? "GRANTED" : "granted");
                         return Value();
                     });
    Save("mine.png");
    EXPECT_EQ(Log(), "asked:UNKNOWN ");
    EXPECT_EQ(Saved(), "");
    isAllowed = true;
    const auto gallery = NativeImageManager::Instance();
    // The manager has kept the picture and its name from the refused attempt, so the save can be
    // repeated from there.
    gallery->SaveImageToLibrary(gallery->ImageToSave(), gallery->ImageToSaveName());
    Run(2);
    EXPECT_EQ(Saved(), "mine.png ");
    EXPECT_EQ(Log(), "SUCCESS ");
}

TEST_F(NativeImageManagerTest, NewerDevicesTakePicturesWithoutAsking)
{
    DeviceCalls::Set("android.os.Build$VERSION", "SDK_INT", [](const DeviceArguments&) { return Value(29); });
    DeviceCalls::Set("com.Permissions.Permissions", "CheckPermission", [](const DeviceArguments&) { return Value(false); });
    Save("mine.png");
    EXPECT_EQ(Log(), "SUCCESS ");
    // The device reports its result as a number in text. "0" is success; a word that is no number
    // counts as FAILURE and is logged.
    SendMessage("NativeImageManager", "SaveResult", "0");
    SendMessage("NativeImageManager", "SaveResult", "success");
    EXPECT_EQ(Log(), "SUCCESS FAILURE ");
    EXPECT_EQ(TakeLogged(), std::vector<std::string>{"The result: success for saving an image on the device isn't valid"});
}

TEST_F(NativeImageManagerTest, AFullDiskIsReported)
{
    // No folder or file can be created under /proc, so writing fails there for every user.
    DeviceCalls::Set("com.NativeImages.NativeImageManager", "GetPhotoGalleryPath", [](const DeviceArguments&) { return Value("/proc"); });
    Save("mine.png");
    EXPECT_EQ(Log(), "FAILURE ");
    EXPECT_EQ(TakeLogged().size(), 1u);
}
}

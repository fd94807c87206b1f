/*
 * Runs the unzipper over several frames and checks what it leaves behind. Each test writes the
 * archive, or a cut piece of it, into the data folder, adds a listener to the completion event,
 * starts the unzip with an id and then runs a fixed number of frames. The files on disk, the
 * listener's notes and the number of logged messages show the outcome.
 */
#include "core/files/PemboUnzipper.h"

#include "engine/data/Bytes.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "tests/support/GameTest.h"

namespace game
{
namespace
{
// Made with Python's zipfile: "Pack/a.txt" of 40 KB, "Pack/img/", "img/b.txt", "Pack/.git/y", "Pack/../../x", "__MACOSX/z".
constexpr const char* ARCHIVE =
    "UEsDBBQAAAAIAAAAIVDzc2dkOgAAAACgAAAKAAAAUGFjay9hLnR4dO3BAQ0AAADCoKzvX8IcbkABAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAADAvw"
    "FQSwMEFAAAAAAAAAAhUAAAAAAAAAAAAAAAAAkAAABQYWNrL2ltZy9QSwMEFAAAAAgAAAAhUPnvvnEDAAAAAQAAAAkAAABpbWcvYi50eHRLAgBQSwMEFAAAAAgAAAAhUBUm"
    "2/sDAAAAAQAAAAsAAABQYWNrLy5naXQveasEAFBLAwQUAAAACAAAACFQgxbcjAMAAAABAAAADAAAAFBhY2svLi4vLi4veKsAAFBLAwQUAAAACAAAACFQr3fSYgMAAAABAA"
    "AACgAAAF9fTUFDT1NYL3qrAgBQSwECFAMUAAAACAAAACFQ83NnZDoAAAAAoAAACgAAAAAAAAAAAAAAgAEAAAAAUGFjay9hLnR4dFBLAQIUAxQAAAAAAAAAIVAAAAAAAAAA"
    "AAAAAAAJAAAAAAAAAAAAAACAAWIAAABQYWNrL2ltZy9QSwECFAMUAAAACAAAACFQ+e++cQMAAAABAAAACQAAAAAAAAAAAAAAgAGJAAAAaW1nL2IudHh0UEsBAhQDFAAAAA"
    "gAAAAhUBUm2/sDAAAAAQAAAAsAAAAAAAAAAAAAAIABswAAAFBhY2svLmdpdC95UEsBAhQDFAAAAAgAAAAhUIMW3IwDAAAAAQAAAAwAAAAAAAAAAAAAAIAB3wAAAFBhY2sv"
    "Li4vLi4veFBLAQIUAxQAAAAIAAAAIVCvd9JiAwAAAAEAAAAKAAAAAAAAAAAAAACAAQwBAABfX01BQ09TWC96UEsFBgAAAAAGAAYAUQEAADcBAAAAAA==";
}

class PemboUnzipperTest : public GameTest
{
protected:
    // The event passes the archive first and the id second; the note turns them round, as in "toys
    // <path>".
    struct sHearer : Object
    {
        void Done(const std::string& archive, const std::string& id) { m_Done.push_back(id + " " + archive); }
        std::vector<std::string> m_Done;
    };
    sHearer m_Hearer;
    const std::filesystem::path m_File = DataFolder() / "Pack.zip", m_Target = DataFolder() / "Pack";
};

TEST_F(PemboUnzipperTest, UnpacksWithinFrames)
{
    WriteFile(m_File, *FromBase64(ARCHIVE));
    EXPECT_TRUE(PemboUnzipper::IsZipFile(m_File));
    PemboUnzipper::onUnzipComplete().Add(&m_Hearer, &sHearer::Done);
    PemboUnzipper::Instance()->Unzip(m_File, "toys");
    // The first entry takes three frames: four pieces, five, one. The others take one each.
    Run(3);
    EXPECT_FALSE(FileExists(m_Target / "img/b.txt"));
    EXPECT_TRUE(m_Hearer.m_Done.empty());
    Run(6);
    // Three frames went to the first entry and the five others need one each, so nine frames in
    // all are enough. Only now is the listener called and the archive removed.
    EXPECT_EQ(m_Hearer.m_Done, std::vector{"toys " + m_File.string()});
    EXPECT_FALSE(FileExists(m_File));

    EXPECT_EQ(ReadFile(m_Target / "a.txt"), std::string(40960, 'a'));
    // The leading "Pack/" of an entry is not doubled below the target, and "img/b.txt", which
    // lacks it, lands in the same folder. The other entries leave no file.
    EXPECT_EQ(ListFiles(DataFolder()), (std::vector{m_Target / "a.txt", m_Target / "img/b.txt"}));
    EXPECT_EQ(TakeLogged().size(), 1u) << "one entry leads away";
}

TEST_F(PemboUnzipperTest, ADamagedArchiveStays)
{
    // A zip file keeps its directory at the end, so the first 300 bytes alone cannot be read as an
    // archive.
    WriteFile(m_File, FromBase64(ARCHIVE)->substr(0, 300));
    PemboUnzipper::onUnzipComplete().Add(&m_Hearer, &sHearer::Done);
    PemboUnzipper::Instance()->Unzip(m_File, "toys");
    // One frame more than the whole archive gets above, so a missing call is not merely a late
    // one.
    Run(10);
    EXPECT_TRUE(FileExists(m_File));
    EXPECT_TRUE(m_Hearer.m_Done.empty());
    EXPECT_EQ(TakeLogged().size(), 1u);
    EXPECT_FALSE(PemboUnzipper::IsZipFile(DataFolder() / "missing.zip"));
}
}

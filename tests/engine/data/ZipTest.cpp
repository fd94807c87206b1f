/*
 * Checks how ZipReader walks an archive and what it throws for a bad one. The fixture decodes the
 * archive from Base64; each test writes it to Pack.zip in the data folder, whole, cut short or
 * with one byte changed, and opens it from there. Next() moves to an entry, and Read() then gives
 * that entry's bytes until it returns an empty string.
 */
#include "engine/data/Zip.h"

#include "engine/data/Bytes.h"
#include "engine/data/DataFolder.h"
#include "engine/data/Files.h"
#include "tests/support/GameTest.h"

namespace game
{
namespace
{
// Made with Python's zipfile: "Pack/", "Pack/a.txt" of 3000 times "ab\n", "../out.txt" and "/out.txt".
constexpr const char* ARCHIVE =
    "UEsDBBQAAAAAAAAAIQAAAAAAAAAAAAAAAAAFAAAAUGFjay9QSwMEFAAAAAgAAAAhAMBvP54eAAAAKCMAAAoAAABQYWNrL2EudHh07cIxDQAADA"
    "Ogfy47/yLqo4GQv6iqqqqqqqqq6voCUEsDBBQAAAAIAAAAIQCDFtyMAwAAAAEAAAAKAAAALi4vb3V0LnR4dKsAAFBLAwQUAAAACAAAACEAgxbc"
    "jAMAAAABAAAACAAAAC9vdXQudHh0qwAAUEsBAhQDFAAAAAAAAAAhAAAAAAAAAAAAAAAAAAUAAAAAAAAAAAAAAIABAAAAAFBhY2svUEsBAhQDFA"
    "AAAAgAAAAhAMBvP54eAAAAKCMAAAoAAAAAAAAAAAAAAIABIwAAAFBhY2svYS50eHRQSwECFAMUAAAACAAAACEAgxbcjAMAAAABAAAACgAAAAAA"
    "AAAAAAAAgAFpAAAALi4vb3V0LnR4dFBLAQIUAxQAAAAIAAAAIQCDFtyMAwAAAAEAAAAIAAAAAAAAAAAAAACAAZQAAAAvb3V0LnR4dFBLBQYAAA"
    "AABAAEANkAAAC9AAAAAAA=";
}

class ZipTest : public GameTest
{
protected:
    const std::filesystem::path m_File = DataFolder() / "Pack.zip";
    const std::string m_Archive = *FromBase64(ARCHIVE);
};

TEST_F(ZipTest, ReadsEntriesInPiecesAndLeavesOutThoseThatLeadAway)
{
    WriteFile(m_File, m_Archive);
    ZipReader zip(m_File);
    ASSERT_TRUE(zip.Next());
    EXPECT_EQ(zip.Name(), "Pack/");
    EXPECT_TRUE(zip.IsFolder());
    EXPECT_EQ(zip.Read(10), "");
    ASSERT_TRUE(zip.Next());
    EXPECT_EQ(zip.Name(), "Pack/a.txt");
    EXPECT_EQ(zip.Size(), 9000u);
    std::string text, piece;
    int pieces = 0;
    // 9000 bytes come as 4096, 4096 and 808, which makes three pieces; the empty fourth one ends
    // the loop.
    for (; !(piece = zip.Read(4096)).empty(); ++pieces)
        text += piece;
    EXPECT_EQ(pieces, 3);
    EXPECT_EQ(text.size(), 9000u);
    EXPECT_TRUE(text.ends_with("ab\n"));
    EXPECT_FALSE(zip.Next());
    // Both entries after a.txt lead out of the folder, so Next() has passed over them and left two
    // lines in the log.
    EXPECT_EQ(TakeLogged().size(), 2u);
}

TEST_F(ZipTest, ADamagedArchiveIsNamed)
{
    EXPECT_THROW(ZipReader(DataFolder() / "missing.zip"), ZipError);
    // A zip file has its directory at the end, so half a file fails as soon as it is opened.
    WriteFile(m_File, m_Archive.substr(0, m_Archive.size() / 2));
    EXPECT_THROW(ZipReader{m_File}, ZipError);
    std::string changed = m_Archive;
    // In the middle of the packed text.
    changed[changed.find("a.txt") + 12] ^= 0x55;
    // The change hits the entry and not the directory, so opening still works and the error comes
    // from Read().
    WriteFile(m_File, changed);
    ZipReader zip(m_File);
    zip.Next();
    zip.Next();
    try
    {
        while (!zip.Read(1000).empty())
            ;
        FAIL();
    }
    catch (const ZipError& error)
    {
        EXPECT_TRUE(std::string(error.what()).starts_with(m_File.string() + ", Pack/a.txt: ")) << error.what();
    }
}
}

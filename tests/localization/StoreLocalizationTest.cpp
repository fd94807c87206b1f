/*
 * Checks that the store's country and currency are asked from the device, announced to listeners,
 * and given as XX and XXX when no answer comes. Initialize and Refresh both ask, and GetLocale
 * gives what was learnt last. The codes belong to the class and not to an object, so each step of
 * a test builds on the one before.
 */
#include "localization/StoreLocalization.h"

#include "engine/device/DeviceCalls.h"
#include "tests/support/GameTest.h"

namespace game
{
class StoreLocalizationTest : public GameTest
{
protected:
    static void Answer(const char* function, const std::string& code)
    {
        // The code is copied into the function, which is called long after the argument has gone.
        DeviceCalls::Set("com.PemboIAP.PurchasingExtensions", function, [code](const DeviceArguments&) { return Value(code); });
    }
    static std::string Codes()
    {
        return StoreLocalization::GetLocale().CountryCode() + " " + StoreLocalization::GetLocale().CurrencyCode();
    }
};

TEST_F(StoreLocalizationTest, TheAccountsRegionIsLearntAndAnnounced)
{
    int changes = 0;
    const auto listener = m_World->Create("Listener");
    StoreLocalization::LocaleChanged().Add(listener, [&](const StoreLocale&) { ++changes; });
    StoreLocalization::Initialize();
    EXPECT_EQ(Codes(), "XX XXX");
    EXPECT_EQ(changes, 0);

    Answer("GetCountryCode", "ca");
    Answer("GetCurrencyCode", "CAD");
    StoreLocalization::Initialize();
    // Each call that gets an answer is announced, even when nothing is new, which makes two
    // changes. Initialize keeps the country as the store writes it, while Refresh puts it in
    // capitals.
    StoreLocalization::Initialize();
    EXPECT_EQ(Codes(), "ca CAD");
    EXPECT_EQ(changes, 2);
    StoreLocalization::Refresh();
    EXPECT_EQ(Codes(), "CA CAD");
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(StoreLocalization::GetLocale().FormatCurrencyString(4.99), "$4.99");

    // Signed out.
    Answer("GetCountryCode", "");
    Answer("GetCurrencyCode", "");
    StoreLocalization::Refresh();
    EXPECT_EQ(Codes(), "XX XXX");
}

TEST_F(StoreLocalizationTest, AStoreThatFailsHasNoCurrency)
{
    DeviceCalls::Set("com.PemboIAP.PurchasingExtensions", "GetCurrencyCode",
                     [](const DeviceArguments&) -> Value { throw std::runtime_error("no store"); });
    StoreLocalization::Initialize();
    EXPECT_EQ(Codes(), "XX XXX");
    EXPECT_EQ(TakeLogged().size(), 1u);
}
}

#pragma once

#include "engine/base/Event.h"

#include <map>
#include <string>

namespace game
{
// Of a link to a store, by name: which campaign has led there.
using StoreParameters = std::map<std::string, std::string>;

enum class eStoreLoading
{
    PRELOAD_STORE,
    OPEN_PRELOADED_STORE,
    OPEN_STORE,
};

// A store with the maker's games, and the way to each.
class IAppDistributor
{
public:
    virtual ~IAppDistributor() = default;

    virtual void OpenProductPage(const std::string& storeKey, const StoreParameters& parameters) = 0;
    // A page that was prepared; where stores can't prepare one, it opens like any other.
    virtual void OpenPreloadedProductPage(const std::string& storeKey, const StoreParameters& parameters) = 0;
    virtual void PreloadProductPage(const std::string& storeKey, const StoreParameters& parameters) = 0;
    void Open(eStoreLoading loading, const std::string& storeKey, const StoreParameters& parameters);
    // Whether the store stands before the game, and news of that.
    virtual bool StoreViewActive() const = 0;
    virtual engine::Event<bool>& StoreViewOpened() = 0;
};

class AppDistributor : public IAppDistributor
{
public:
    void OpenPreloadedProductPage(const std::string& storeKey, const StoreParameters& parameters) override
    {
        OpenProductPage(storeKey, parameters);
    }
    void PreloadProductPage(const std::string&, const StoreParameters&) override {}
    bool StoreViewActive() const override { return false; }
    engine::Event<bool>& StoreViewOpened() override;
};

// The one that the game is made for. Its address is a setting; without one, a card says that there is no store yet.
class GooglePlay : public AppDistributor
{
public:
    void OpenProductPage(const std::string& storeKey, const StoreParameters& parameters) override;
};

class AmazonAppStore : public AppDistributor
{
public:
    void OpenProductPage(const std::string& storeKey, const StoreParameters& parameters) override;
};

// Its games have numbers, which stand among the parameters as "id".
class AppleAppStore : public AppDistributor
{
public:
    void OpenProductPage(const std::string& storeKey, const StoreParameters& parameters) override;
};
}

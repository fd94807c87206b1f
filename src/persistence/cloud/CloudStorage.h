#pragma once

#include <memory>
#include <string>

namespace game
{
// The device's own store for values that follow the user from device to device.
class ICloudStorageService
{
public:
    virtual ~ICloudStorageService() = default;

    virtual void Init() = 0;
    // Whether that went well.
    virtual bool Sync() = 0;
    virtual bool ContainsKey(const std::string& key) const = 0;
    virtual void Save(const std::string& key, bool value) = 0;
    virtual void Save(const std::string& key, int value) = 0;
    virtual void Save(const std::string& key, float value) = 0;
    virtual void Save(const std::string& key, const std::string& value) = 0;
    virtual bool Load(const std::string& key, bool defaultValue) const = 0;
    virtual int Load(const std::string& key, int defaultValue) const = 0;
    virtual float Load(const std::string& key, float defaultValue) const = 0;
    virtual std::string Load(const std::string& key, const std::string& defaultValue) const = 0;
    virtual void ClearCloudAccount() = 0;
};

// For devices without such a store: it holds nothing and keeps nothing.
class CloudStorageService_Android : public ICloudStorageService
{
public:
    void Init() override {}
    bool IsCloudAvailable() const { return false; }
    bool Sync() override { return false; }
    bool ContainsKey(const std::string&) const override { return false; }
    void Save(const std::string&, bool) override {}
    void Save(const std::string&, int) override {}
    void Save(const std::string&, float) override {}
    void Save(const std::string&, const std::string&) override {}
    bool Load(const std::string&, bool defaultValue) const override { return defaultValue; }
    int Load(const std::string&, int defaultValue) const override { return defaultValue; }
    float Load(const std::string&, float defaultValue) const override { return defaultValue; }
    std::string Load(const std::string&, const std::string& defaultValue) const override { return defaultValue; }
    void ClearCloudAccount() override {}
};

// What the save manager uses of the device's store.
class CloudStorage
{
public:
    void Init() { m_CloudStorage.Init(); }
    bool IsCloudAvailable() const { return m_CloudStorage.IsCloudAvailable(); }
    bool Sync() { return m_CloudStorage.Sync(); }
    bool ContainsKey(const std::string& key) const { return m_CloudStorage.ContainsKey(key); }
    template <class T>
    void Save(const std::string& key, const T& value)
    {
        m_CloudStorage.Save(key, value);
    }
    template <class T>
    T Load(const std::string& key, const T& defaultValue) const
    {
        return m_CloudStorage.Load(key, defaultValue);
    }
    void ClearCloudAccount() { m_CloudStorage.ClearCloudAccount(); }

private:
    CloudStorageService_Android m_CloudStorage;
};
}

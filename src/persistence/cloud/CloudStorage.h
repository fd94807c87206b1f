/*
 * Passes the save manager's calls on to a store of the device that can be exchanged. CloudStorage
 * has no state of its own: all its objects share one service, which is the empty Android one until
 * Use puts another in its place. Use has to come before Init, as it doesn't initialise the service
 * it is given.
 */
#pragma once

#include "engine/base/PerRun.h"

#include <memory>
#include <string>

namespace game
{
// The device's own store for values that follow the user from device to device.
class ICloudStorageService
{
public:
    // Virtual, as the service is deleted through a pointer to this interface.
    virtual ~ICloudStorageService() = default;

    virtual bool IsCloudAvailable() const = 0;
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
    bool IsCloudAvailable() const override { return false; }
    // False, as nothing has been brought into step.
    bool Sync() override { return false; }
    bool ContainsKey(const std::string&) const override { return false; }
    void Save(const std::string&, bool) override {}
    void Save(const std::string&, int) override {}
    void Save(const std::string&, float) override {}
    void Save(const std::string&, const std::string&) override {}
    // Each Load gives back the caller's default, just as if nothing had ever been saved.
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
    // For a device that has one. It counts for the rest of this run.
    static void Use(std::unique_ptr<ICloudStorageService> service) { *s_Service = std::move(service); }

    // The first star reaches the pointer and the arrow the service behind it, so Use must not be
    // given a null pointer.
    void Init() { (*s_Service)->Init(); }
    bool IsCloudAvailable() const { return (*s_Service)->IsCloudAvailable(); }
    bool Sync() { return (*s_Service)->Sync(); }
    bool ContainsKey(const std::string& key) const { return (*s_Service)->ContainsKey(key); }
    // The type of the value picks the overload. Texts have to come as std::string: a literal would
    // turn into a bool, as the language prefers that conversion.
    template <class T>
    void Save(const std::string& key, const T& value)
    {
        (*s_Service)->Save(key, value);
    }
    // The default also fixes the type of the result, so 0 asks for an int and 0.0f for a float.
    template <class T>
    T Load(const std::string& key, const T& defaultValue) const
    {
        return (*s_Service)->Load(key, defaultValue);
    }
    void ClearCloudAccount() { (*s_Service)->ClearCloudAccount(); }

private:
    using Service = std::unique_ptr<ICloudStorageService>;
    // Begins with a service and not with null, so that calls before Use, or without it, have
    // something to reach.
    static inline engine::PerRun<Service> s_Service{[] { return Service(new CloudStorageService_Android); }};
};
}

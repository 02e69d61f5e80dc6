/*
 * Checks how singleton components come into being: made on demand, found in the scene, or loaded
 * from a layout. Each test class picks its way through a static attribute, and Instance() then
 * follows it, keeping the result until the instance is destroyed or replaced. The last test covers
 * the locator, which holds either a component or a shared object. Scene objects and instances are
 * shared state, so the engine is shut down after each test.
 */
#include "app/kit/SingletonComponent.h"

#include "app/kit/Locator.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace {

// Counts the calls of InitManager over the whole process, so a test must reset it before
// comparing.
int setUps = 0;

class Service : public SingletonComponent<Service> {
protected:
    void InitManager() override { ++setUps; }
};

class Resident : public SingletonComponent<Resident> {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::ExistsInScene};
};

class Panel : public SingletonComponent<Panel> {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::LoadedFromResources,
                                                  .resourcesLoadPath = "views/Panel"};
};

class Lodger : public SingletonComponent<Lodger> {
public:
    // The order matters: a new object is only made if the scene has no Lodger yet.
    static constexpr SingletonAttribute singleton{
        .mode = {SingletonCreateMode::ExistsInScene, SingletonCreateMode::CreateOnNewObject},
        .allowSetInstance = true};
};

} // namespace

REFLECT(Service, Component) {}
REFLECT(Resident, Component) {}
REFLECT(Panel, Component) {}
REFLECT(Lodger, Component) {}

namespace {

class SingletonComponentTest : public testing::Test {
protected:
    void TearDown() override { Frame::Shutdown(); }
};

TEST_F(SingletonComponentTest, KeepsTheFirstInstance) {
    setUps = 0;
    EXPECT_FALSE(Service::InstanceExists());
    const Ref<Service> first = Service::Instance();
    EXPECT_EQ(Service::Instance(), first);
    EXPECT_EQ(first->GetObject()->name, "Service Singleton");
    EXPECT_EQ(setUps, 1);

    const Ref<SceneObject> second = SceneObject::Create("second");
    second->AddComponent<Service>();
    // The surplus component takes its whole object with it, which is complete after one frame.
    Frame::Run(0.1);
    EXPECT_FALSE(second);
    EXPECT_EQ(Service::Instance(), first);

    Service::DestroyInstance();
    EXPECT_FALSE(Service::InstanceExists());
    EXPECT_TRUE(Service::Instance());
    EXPECT_EQ(setUps, 2);
    const Ref<SceneObject> object = Service::Instance()->GetObject();
    // With false, only the instance is given up and its scene object stays alive.
    Service::DestroyInstance(false);
    EXPECT_TRUE(object);
    EXPECT_FALSE(Service::InstanceExists());
}

TEST_F(SingletonComponentTest, FindsTheInstanceInTheScene) {
    Log::Capture log;
    EXPECT_FALSE(Resident::Instance());
    EXPECT_TRUE(log.Contains("Cannot find an object with a Resident"));
    auto* resident = SceneObject::Create("house")->AddComponent<Resident>();
    EXPECT_EQ(Resident::Instance(), resident);
}

TEST_F(SingletonComponentTest, TriesCreateModesInOrder) {
    Log::Capture log;
    const Ref<Lodger> made = Lodger::Instance();
    EXPECT_EQ(made->GetObject()->name, "Lodger Singleton");
    EXPECT_FALSE(log.Contains("Cannot find")) << "only the last mode may log an error";

    // Clearing the instance leaves the component in the scene, so the first mode finds it again
    // and no second one is made.
    Lodger::SetInstance(nullptr);
    EXPECT_EQ(Lodger::Instance(), made) << "it is found in the scene";
    Service::SetInstance(nullptr);
    EXPECT_TRUE(log.Contains("Service is not allowed to set instances."));
}

TEST_F(SingletonComponentTest, LoadsTheInstanceFromALayout) {
    Log::Capture log;
    EXPECT_FALSE(Panel::Instance());
    EXPECT_TRUE(log.Contains("Can't create Panel: layout \"views/Panel\" is missing"));

    // The process id keeps test runs that happen at the same time out of each other's folder.
    const auto folder = std::filesystem::temp_directory_path() / ("panel" + std::to_string(getpid()));
    std::filesystem::create_directories(folder / "views");
    std::ofstream(folder / "views/Panel.xml") << R"(<view type="Panel"/>)";
    Resources::AddFolder(folder);
    EXPECT_TRUE(Panel::Instance());
    EXPECT_TRUE(Panel::Instance()->IsActiveAndEnabled());
    Resources::ClearFolders();
    // Removing the folder isn't enough, because a layout that was already read would stay
    // available to later tests.
    Layout::ClearCache();
    std::filesystem::remove_all(folder);
}

struct ISpeaker {
    virtual ~ISpeaker() = default;
};
struct Speaker : ISpeaker {};
class LoudComponent : public Component, public ISpeaker {};

TEST_F(SingletonComponentTest, LocatorReturnsTheLatestService) {
    using Place = Locator<ISpeaker>;
    EXPECT_FALSE(Place::Instance());
    auto* loud = SceneObject::Create("loud")->AddComponent<LoudComponent>();
    Place::Set(loud);
    EXPECT_EQ(Place::Instance(), loud);
    // The locator must notice that the component is gone, though nobody called Set() again.
    loud->GetObject()->DestroyNow();
    EXPECT_FALSE(Place::Instance());

    // The temporary pointer is the only other owner, so the locator has to share ownership for the
    // service to survive this line.
    Place::Set(std::make_shared<Speaker>());
    EXPECT_TRUE(Place::Instance());
    Place::Set(nullptr);
    EXPECT_FALSE(Place::Instance());
}

} // namespace

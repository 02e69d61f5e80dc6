/*
 * Checks how links that open the app are parsed, filtered and kept for later. Links arrive as the
 * launch address, through the activation callback or as a signal, and all end up in one static
 * list in order of arrival. The tests read that list back through the `q` argument of each link.
 */
#include "app/kit/DeeplinkContainer.h"

#include "app/kit/Deeplinks.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Scenes.h"

#include <gtest/gtest.h>

namespace {

class DeeplinkContainerTest : public testing::Test {
protected:
    // The list is static and outlives scenes and containers, so links of an earlier test would
    // still be in it.
    void SetUp() override { DeeplinkContainer::links.clear(); }
    void TearDown() override { Frame::Shutdown(); }

    // The component is added while the object is still detached, and only then is the object
    // handed to the scene.
    static void AddContainer() {
        SceneObject* object = SceneObject::CreateDetached("links", false);
        object->AddComponent<DeeplinkContainer>();
        Scenes::Adopt(object);
    }
    /// The arguments ("q") of the links that were kept.
    static std::string Kept() {
        std::string all;
        for (const Json& link : DeeplinkContainer::links) all += link["q"].Text() + ";";
        return all;
    }
};

TEST(Deeplinks, QueriesAreParsed) {
    // Percent codes are decoded, but a plus sign stays a plus sign. A value ends at a second
    // equals sign, so "a=b?q=c" yields "a". A trailing ampersand or a repeated name makes the
    // whole query invalid.
    const struct {
        const char* link;
        const char* query; // empty if it can't be parsed
    } links[] = {
        {"vexo://open?f=prf&q=abc", R"({"f":"prf","q":"abc"})"},
        {"vexo://open?q=NewUI%2FA+b%3D&f=", R"({"q":"NewUI/A+b=","f":""})"},
        {"vexo://open?q=a=b?q=c", R"({"q":"a"})"},
        {"vexo://open", ""},
        {"vexo://open?f=tour&q=12&", ""},
        {"vexo://open?a=1&a=2", ""},
    };
    for (const auto& [link, query] : links) {
        const Json parsed = Deeplinks::ParseQuery(link);
        // Tells a query that can't be parsed from one with empty values, such as `f` in the second
        // case.
        EXPECT_EQ(parsed.IsAbsent() ? "" : parsed.ToText(), query) << link;
    }
}

TEST_F(DeeplinkContainerTest, KeepsLinksInOrder) {
    // Set before the first container exists, as it would be at launch.
    Deeplinks::launchAddress = "vexo://open?f=rpl&q=first";
    AddContainer();
    // The second container must neither add the launch link again nor cause later links to be kept
    // twice.
    AddContainer(); // as if the first scene were loaded again
    Deeplinks::onActivated("vexo://open?f=gld&q=second");
    SignalHub::Emit(DeeplinkFollowed{"vexo://open?f=tour&q=third"});
    EXPECT_EQ(Kept(), "first;second;third;");
}

TEST_F(DeeplinkContainerTest, DropsLinksThatOpenNothingInTheClient) {
    const Log::Capture log;
    // Only the last link names something inside the client. The others lack a query or a target,
    // or point to a web address or a local file.
    for (const char* link :
         {"vexo://open", "vexo://open?state=1&data=token", "vexo://open?f=ui&q=https%3A%2F%2Felsewhere.test",
          "vexo://open?f=ui&q=file:///etc/passwd", "vexo://open?f=ui&q=NewUI/Shop(gems)"}) {
        DeeplinkContainer::OnDeepLinkActivated(link);
    }
    EXPECT_EQ(Kept(), "NewUI/Shop(gems);");
    // Dropped links may carry credentials, so their contents must not reach the log.
    EXPECT_FALSE(log.Contains("token") || log.Contains("elsewhere")) << log.Text();
}

} // namespace

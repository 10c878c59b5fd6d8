using Wemble.Gifts;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Stage;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Gifts;

public class PushTests
{
    [Fact]
    public void PushMessageAsksOnceBeforeItOpensAWebAddress()
    {
        const string Topic = "/topics/about_wemble_CafeBazaar";
        using var map = new MapScene(() => Run.Current.WithServer());
        map.Open();
        var world = map.Run.World();
        Assert.Contains(Topic, Assert.Single(world.ReceivedRequests, request => request.Path == "/push/subscribe").BodyText);
        foreach (string url in (string[])["file:///etc/passwd", "", "https://garden.example/news"]) PushFeature.Send(world, Topic, url);
        PushFeature.Send(world, "/topics/about_wemble_Myket", "https://other.example/");

        Assert.True(map.Run.PlayUntil(() => MapScene.Popups.Top is YesNoPopup, atMost: 70));
        map.Run.Play(1);
        Assert.Null(map.Run.Get<Device>().LastOpenedAddress);
        map.Hand.Tap("yes");
        Assert.Equal("https://garden.example/news", map.Run.Get<Device>().LastOpenedAddress);
        map.Run.Step(seconds: 61);
        map.Run.Play(2);
        Assert.Null(MapScene.Popups.Top);
        string token = world.ReceivedRequests.Last(request => request.Path == "/push/messages").BodyText.Split('"')[3];
        Assert.DoesNotContain(map.Run.Log, line => line.Contains(token, StringComparison.Ordinal));
    }

    [Fact]
    public void PushMessageAsksAgainUntilThePlayerAnswers()
    {
        using var folder = new TempFolder();
        using (var map = new MapScene(() => Run.Current.WithServer(), folder))
        {
            map.Open();
            MapScene.Popups.ShowDialog<SettingPopup2>(SettingPopup2.Path);
            PushFeature.Send(map.Run.World(), "/topics/about_wemble_CafeBazaar", "https://garden.example/news");
            Assert.True(map.Run.PlayUntil(() => map.Run.Get<JsonHandler>().Next != null, atMost: 70));
            Assert.IsType<SettingPopup2>(MapScene.Popups.Top);
        }
        foreach (bool isAsked in (bool[])[true, false])
        {
            using var map = new MapScene(data: folder);
            Assert.Equal(isAsked, map.Run.PlayUntil(() => MapScene.Popups.Top is YesNoPopup, atMost: 5));
            if (!isAsked) return;
            MapScene.Popups.RemoveAllDialogs();  // another screen may do this, which is no answer
            map.Until("it is asked again", () => MapScene.Popups.Top is YesNoPopup);
            map.Run.Play(1);
            map.Hand.Tap("no");
            map.Run.Play(1);
        }
    }
}

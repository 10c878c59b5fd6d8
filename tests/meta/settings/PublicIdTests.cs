using System.Text;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Stage;
using Wemble.Ui;

namespace Wemble.Tests.Meta;

public sealed class PublicIdTests : IDisposable
{
    readonly World world = World.Simulated(new Clock(new RunSetup().StartsAt, TimeZoneInfo.Utc));

    public void Dispose() => world.Dispose();

    MapScene Start(string language) => new(() =>
    {
        Run.Current.WithServer(world);
        PlayerIdentity.EnsureExists();
        if (language == "en") TranslationUtil.SetEnglish();
        var addresses = MetaSettingData.Current;
        (addresses.SupportEmail, addresses.HelpAddress) = ("help@wemble.example", "https://help.wemble.example/");
    });

    [Theory]
    [InlineData("fa")]
    [InlineData("en")]
    public void SettingsNeitherShowNorSendTheSecretId(string language)
    {
        using var map = Start(language);
        var (device, number) = (map.Run.Get<Device>(), GeneralSettingPref.GetPublicId());
        var left = new List<string>();
        foreach (string[] way in (string[][])[["icon-copy"], ["help"],
            [LocalizationTerms.Meta.Popup.Setting.ContactUs.Title, LocalizationTerms.Meta.Popup.Setting.ContactUs.SupportEmail]])
        {
            MapScene.Popups.RemoveAllDialogs();
            map.Run.Play(1);
            foreach (string tapped in way.Prepend("icon-settings"))
            {
                map.Hand.Tap(tapped);
                map.Run.Play(.6);
                left.AddRange(map.Run.Root.FindAllBelow<Label>().Select(label => label.Text));
            }
            left.AddRange(device.Clipboard, Uri.UnescapeDataString(device.LastOpenedAddress ?? ""));
        }
        Assert.Equal(number, device.Clipboard);
        Assert.Contains(left, text => text.StartsWith("mailto:") && text.Contains(number));
        Assert.Contains(left, text => text.StartsWith("https://help") && text.Contains(number));
        Assert.DoesNotContain(left.Concat(map.Run.Log), text => text.Contains(device.Id));
    }

    string Ask(string method, string path, object? body, string authorization = "", string query = "")
    {
        var reply = Pipeline.Answer(world, new(method, path, query, new Dictionary<string, string> { ["Authorization"] = authorization },
            Encoding.UTF8.GetBytes(body == null ? "" : Json.Write(body))) { Address = "10.0.0.9" });
        return Encoding.UTF8.GetString(reply.Body);
    }

    [Fact]
    public void PublicIdGivesNoAccessToTheAccount()
    {
        using var map = Start("en");
        var manager = MainContainer.NakamaClientManager;
        map.Run.Play(async () => await NakamaApi.Storage.UpdateLeagueData(manager.GetClient(), (await manager.ReadySession())!, 4, 5));
        var (id, number, week) = (GeneralSettingPref.GetUserId(), GeneralSettingPref.GetPublicId(), Challenge.Running(world).Name);
        Ask("POST", "/player/set-username", new { globalUniqueId = id, username = "Shirin" });
        Ask("POST", "/player/challenge/add", new { globalUniqueId = id, challengeName = week });
        Ask("POST", "/player/challenge/inc-score", new { globalUniqueId = id, challengeName = week, score = 5000 });
        Assert.StartsWith(number, world.InTransaction(db => db.One<string>($"select player from champions")));
        world.Clock = new Clock(new RunSetup().StartsAt.AddDays(7), TimeZoneInfo.Utc);

        foreach (string guess in (string[])[number, $"DEVICE_ID_{number}", World.Hash(id)])
        {
            string session = (string)System.Text.Json.Nodes.JsonNode.Parse(Ask("POST", "/v2/account/authenticate/device",
                new { id = guess }, $"Basic {Convert.ToBase64String("wemble:"u8)}"))!["token"]!;
            Assert.DoesNotContain(manager.GetSession()!.UserId, Ask("GET", "/v2/account", null, $"Bearer {session}"));
            Assert.DoesNotContain("current_league",
                Ask("POST", "/v2/storage",
                new { object_ids = new[] { new { collection = "league", key = "league_info", user_id = manager.GetSession()!.UserId } } },
                $"Bearer {session}"));
            Ask("POST", "/player/set-username", new { globalUniqueId = guess, username = "Rude name" });
            Assert.Contains("\"position\":0",
                Ask("POST", "/player/challenge/update/claim", new { globalUniqueId = guess, challengeName = week }));
            Assert.DoesNotContain(week, Ask("GET", "/player/challenge/get-all", null, query: $"?globalUniqueId={guess}"));
        }
        Assert.Equal("Shirin", world.InTransaction(db => db.One<string>($"select name from champions where player = {World.Hash(id)}")));
        Assert.Contains("reward", Ask("POST", "/player/challenge/update/claim", new { globalUniqueId = id, challengeName = week }));
    }
}

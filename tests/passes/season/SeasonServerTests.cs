using System.Globalization;
using Wemble.Passes;
using Wemble.Tests.LocalServices;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Passes;

public sealed class SeasonServerTests
{
    [Theory]
    [InlineData("2026-03-21T00:10Z", "nowruz-1405", "2026-03-21T00:00Z", "2026-06-22T00:00Z", "avatar-goldfish")]
    [InlineData("2026-09-22T23:50Z", "summer-1405", "2026-06-22T00:00Z", "2026-09-23T00:00Z", "avatar-hoopoe")]
    [InlineData("2026-10-01T12:00Z", "mehregan-1405", "2026-09-23T00:00Z", "2026-12-22T00:00Z", "avatar-fox")]
    [InlineData("2027-01-05T12:00Z", "yalda-1405", "2026-12-22T00:00Z", "2027-03-21T00:00Z", "avatar-snowman")]
    public void ServerSendsTheSeasonOfThePersianQuarter(string now, string id, string from, string until, string portrait)
    {
        static DateTimeOffset Moment(string text) => DateTimeOffset.Parse(text, CultureInfo.InvariantCulture);
        using var server = new TestServer(Moment(now), TimeZoneInfo.Utc);
        string sent = server.Post("/info", new { deviceId = "1" }).Json["data"]!["cohortConfig"]![SeasonPassConfig.Key]!.ToJsonString();
        using var map = new MapScene(() => ABTestRepository.AbTestableConfig(SeasonPassConfig.Key).Save(sent));
        var season = MainContainer.SeasonPassContainer.SeasonPassConfig;
        Assert.Equal((id, Moment(from).ToUnixTimeSeconds(), Moment(until).ToUnixTimeSeconds()),
            (season.SeasonPassId, season.StartTime, season.EndTime));
        var awarded = Wemble.LiveOps.TournamentAvaterConfig.Current.avatars.Single(avatar =>
            avatar.eventKey == season.SeasonPassStepInfos[10].FreeReward.ProfilePictureKey);
        Assert.Equal((portrait, portrait), (awarded.Picture, MainContainer.SeasonPassContainer.Look.ProfilePic));
    }
}

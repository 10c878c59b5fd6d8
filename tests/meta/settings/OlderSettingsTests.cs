using Wemble.Meta;

namespace Wemble.Tests.Meta;

public class OlderSettingsTests
{
    [Fact]
    public void TheFifthChangeOfTheMusicOpensTheGiftCodeAndThenEverySixth()
    {
        using var map = new MapScene();
        var settings = MapScene.Popups.ShowDialog<SettingGamePopUp>(SettingGamePopUp.Path);
        List<int> opened = [];
        for (int change = 1; change <= 12; change++)
        {
            map.Run.Play(.6);
            map.Hand.Tap("music");
            if (MapScene.Popups.Top == settings) continue;
            opened.Add(change);
            MapScene.Popups.RemoveLastDialog();
        }
        Assert.Equal([5, 11], opened);
    }
}

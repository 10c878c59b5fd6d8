using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>What lies in front of the map: counters, settings, and the button that starts the next level.</summary>
public sealed class MetaHudPanel : View
{
    readonly MetaInventory inventory = MainContainer.MetaInventory;

    protected override Component Build() => Layers(
        Row(Theme.Gap * 1.5f,
            Counter("star", () => inventory.CurrentStar),
            Counter(Hearts(), Text("").Shows(HeartWords)),
            Counter("coin", () => inventory.CurrentCoin)).At(0, 0, Theme.Margin + 10, Theme.Margin),
        PlayButton().At(1, 1, -Theme.Margin, -Theme.Margin)).Fill();

    Component Hearts() => Layers(Icon("heart", 74), Bright("", 32, ButtonLook.Danger.Lip).Shows(() => inventory.Heart, Digits).Pad(0, 0, 0, 8));

    string HeartWords() => MainContainer.GameHeartController?.TimerText is { Length: > 0 } time ? time : LocalizationTerms.General.Utils.Full;

    Button PlayButton()
    {
        var words = Column(-12, Text(LocalizationTerms.General.Utils.Play).Sized(72), Text("").Sized(38).Shows(() => inventory.LastLevel, LevelName));
        return Button(words, ShowLevelStart).Size(410, 164).Named("play");
    }

    static string LevelName(int level) => $"{LocalizationTerms.General.Utils.Level} {Digits(level)}";

    void ShowLevelStart()
    {
        var next = CoreContainer.GameLevelController;
        next.LoadedLevelNumber = inventory.LastLevel;
        next.LevelTypeData = LevelType.Standard;
        Run.Scenes.Open(LevelScene.Path);
    }
}

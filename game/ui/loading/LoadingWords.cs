using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// The text on a loading screen that asks the player to wait. It is a view of its own, so that a change of the text doesn't restart the
/// animations of the loading screen.
/// </summary>
sealed class LoadingWords : View
{
    const double SecondsUntilItTakesLong = 3;

    bool takesLong, isHeavy;

    /// <summary>Since when the game has been busy. Null: it isn't busy.</summary>
    double? busySince;

    /// <summary>Set to true while the map is built. If that takes long, the text asks for more patience.</summary>
    public bool IsBusy
    {
        set
        {
            busySince = value ? Clock.Real : null;
            if (takesLong) SetAndRebuild(ref takesLong, false);
        }
    }

    /// <summary>Shows a second line, which tells that there is much to load.</summary>
    public bool IsHeavy { set => SetAndRebuild(ref isHeavy, value); }

    void SetAndRebuild(ref bool field, bool value)
    {
        field = value;
        Rebuild();
    }

    protected override void Frame()
    {
        if (!takesLong && Clock.Real - busySince >= SecondsUntilItTakesLong) SetAndRebuild(ref takesLong, true);
    }

    protected override Component Build() => Column(0,
        isHeavy ? WhiteText(LocalizationTerms.Meta.Loading.Heavy, 38, ButtonLook.Primary.Outline) : null,
        WaitingWords.Make(
            takesLong ? PlainTerms.Scene_Loading : PlainTerms.Loading,
            words => WhiteText(words, 52, ButtonLook.Primary.Outline)));
}

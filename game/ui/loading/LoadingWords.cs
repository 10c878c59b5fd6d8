using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Asks for a moment. A view of its own: whatever it says, the picture around it moves on.</summary>
sealed class LoadingWords : View
{
    const double Patience = 3;

    bool takesLong, isHeavy;
    double? busySince;

    /// <summary>Something is being built. The words say so when it takes long; for a moment they don't change.</summary>
    public bool IsBusy
    {
        set
        {
            busySince = value ? Clock.Real : null;
            if (takesLong) Change(ref takesLong, false);
        }
    }

    /// <summary>A second line asks for patience.</summary>
    public bool IsHeavy { set => Change(ref isHeavy, value); }

    void Change(ref bool what, bool value)
    {
        what = value;
        Rebuild();
    }

    protected override void Frame()
    {
        if (!takesLong && Clock.Real - busySince >= Patience) Change(ref takesLong, true);
    }

    protected override Component Build() => Column(0,
        isHeavy ? WhiteText(LocalizationTerms.Meta.Loading.Heavy, 38, ButtonLook.Primary.Outline) : null,
        WaitingWords.Make(takesLong ? PlainTerms.Scene_Loading : PlainTerms.Loading, words => WhiteText(words, 52, ButtonLook.Primary.Outline)));
}

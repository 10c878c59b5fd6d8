using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Asks for a moment. A view of its own: whatever it says, the picture around it moves on.</summary>
sealed class LoadingWords : View
{
    bool takesLong, isHeavy;

    /// <summary>The words say what takes so long.</summary>
    public bool TakesLong { set => Change(ref takesLong, value); }

    /// <summary>A second line asks for patience.</summary>
    public bool IsHeavy { set => Change(ref isHeavy, value); }

    void Change(ref bool what, bool value)
    {
        what = value;
        Rebuild();
    }

    protected override Component Build() => Column(0,
        isHeavy ? Bright(LocalizationTerms.Meta.Loading.Heavy, 38, ButtonLook.Primary.Lip) : null,
        WaitingWords.Make(takesLong ? PlainTerms.Scene_Loading : PlainTerms.Loading, words => Bright(words, 52, ButtonLook.Primary.Lip)));
}

using Wemble.Inventory;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// Shows something special with its name, and the rewards that come with it. When this dialog closes, all other dialogs are closed too.
/// </summary>
public sealed class RewardControllerPopup : RewardDialog
{
    public const string Path = "popups/reward-controller";

    const float Height = 460;
    const double PopSeconds = 1.5;

    RewardControllerModel model = new() { Title = "" };
    Component picture = null!;

    /// <summary>All rewards fly at the same time.</summary>
    protected override double SecondsBetweenFlights => 0;
    protected override double SecondsBeforeFirstReward => 0;
    protected override double SecondsBetweenRewards => .5;
    protected override double SecondsBeforeClosing => 1;

    /// <summary>
    /// Call this right after opening the dialog, in the same frame as the purchase or win that brings the rewards. Then both are saved
    /// together.
    /// </summary>
    public void ConfigPopup(RewardControllerModel model)
    {
        this.model = model;
        SaveAndShow(model.CommonRewards, SourceOf(model.EventType));
    }

    /// <summary>For rewards that are already saved as a debt. They replace the rewards of the model.</summary>
    public void ConfigPopup(RewardControllerModel model, Debt debt)
    {
        this.model = model;
        SetDebt(debt);
    }

    static RewardSource? SourceOf(AnalyticsEventType type) => type switch
    {
        AnalyticsEventType.VideoReward => new("EndOfDay", "Default"),
        AnalyticsEventType.BeginnersLuck => new("Shop", "BeginnersLuck"),
        _ => UsualSource(type),
    };

    protected override Component Wrapping()
    {
        picture = model.Figure.Length > 0 ? MakeFigure() : Icon(model.Picture, Height);
        return Column(40, picture, WhiteText(model.Title, Theme.Title, Look.Normal.Outline)).Pad(0, 0, 0, 110);
    }

    Figure MakeFigure()
    {
        var figure = Figure(model.Figure, Height, model.StartingAnimation);
        figure.Puppet.Skin = model.SkinName;
        return figure;
    }

    protected override void Started()
    {
        base.Started();
        picture.Object.Scale = default;
        picture.Object.ScaleTo(model.Scale > 0 ? model.Scale : 1, PopSeconds).With(Ease.OutBounce);
        Object.StartBurst("confetti");
    }

    protected override IEnumerator<Wait> Unwrap()
    {
        if (picture is Figure figure && model.OnClickAnimation.Length > 0)
            yield return Wait.For(figure.Puppet.Play(model.OnClickAnimation, loop: false));
        Object.StartBurst("stars");
    }

    protected override void Leave()
    {
        IsClosing = true;
        MainContainer.PopupManager.RemoveAllDialogs();
        model.PostRewardCallback?.Invoke();
        OnClosing();
        OnClose?.Invoke();
    }
}

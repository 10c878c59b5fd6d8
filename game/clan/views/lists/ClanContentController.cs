using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A list of the server's, or what stands in its place: a wheel, "nobody here", the failure. It follows its model by itself. Over rows that stay, a failure is told in passing.</summary>
sealed class ClanContentController<T>(ClanContentRefresher refresher, Func<IReadOnlyList<T>?> model, Action<IReadOnlyList<T>> fill) : Component
{
    IReadOnlyList<T>? shown;
    ClanFailureResponse? told;
    Component wheel = null!, smallWheel = null!, empty = null!, failed = null!, notice = null!;
    Label failure = null!;

    /// <summary>Inside a view's building. A list that scrolls can be pulled down to refresh it.</summary>
    public ClanContentController<T> Around(Component list, string emptyWords)
    {
        var pull = list is ScrollBox scroll ? PullSign(scroll) : null;
        failure = ExternalText("", lines: 3).Spoken().Sized(38).Wide(820);
        empty = Column(Theme.Inner, Icon("tea-for-two", 280), Speech(emptyWords).Sized(38).Wide(820));
        failed = Column(Theme.Inner, Icon("mishap", 150), failure);
        notice = Column(Theme.Gap, empty, failed, Button(LocalizationTerms.Clan.Retry, refresher.TryRefreshContent, ButtonLook.Secondary).High(92).Named("retry"));
        return Part("list", this).Holding(list, pull, notice, wheel = Spinner(), smallWheel = Spinner(56).At(.5f, 0, 0, 10));
    }

    Component PullSign(ScrollBox list)
    {
        var sign = Layers(Icon("icon-retry", 46)).Size(68, 68).On(ButtonLook.Secondary.Outline, 34).At(.5f, 0, 0, 6);
        list.Object.Add(new RefreshRequestDetectorScrollViewFromTop(list, sign.Object.Add(new Block { Alpha = 0 }))).Setup(refresher.TryRefreshContent);
        return sign;
    }

    protected override void Started() => Follow();
    protected override void Frame() => Follow();

    void Follow()
    {
        if (model() is var now && !ReferenceEquals(now, shown)) fill((shown = now) ?? []);
        bool hasContent = shown is { Count: > 0 };
        if (refresher is { IsRefreshing: false, Error: { } error } && error != told)
        {
            failure.Text = ClanErrorUtilities.ExtractErrorMessage(told = error);
            if (hasContent) ClanErrorUtilities.ShowAnimatedError(error, this);
        }
        smallWheel.Object.Active = hasContent && refresher.IsRefreshing;
        wheel.Object.Active = !hasContent && refresher.IsRefreshing;
        notice.Object.Active = !hasContent && !refresher.IsRefreshing;
        (empty.Object.Active, failed.Object.Active) = (refresher.Error == null, refresher.Error != null);
    }
}

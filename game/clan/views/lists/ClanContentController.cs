using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>
/// Shows a list that is fetched from the server. If the list is empty, it shows instead that the list is being fetched, that there is
/// nothing, or that the request has failed. If a request fails while the list has rows, these stay.
/// </summary>
/// <param name="getItems">Returns the list as it is now.</param>
/// <param name="showItems">Called with each new list, to show its rows.</param>
sealed class ClanContentController<T>(ClanContentRefresher refresher, Func<IReadOnlyList<T>?> getItems, Action<IReadOnlyList<T>> showItems)
    : Component
{
    IReadOnlyList<T>? shownList;
    ClanFailureResponse? shownError;
    Component spinnerWithoutRows = null!, spinnerOverRows = null!, emptyNotice = null!, errorNotice = null!, notice = null!;
    Label errorLabel = null!;

    /// <summary>Lays out this component around the list. If the list can scroll, the player can pull it down to refresh it.</summary>
    public ClanContentController<T> Around(Component list, string emptyText)
    {
        var pullSign = list is ScrollBox scroll ? MakePullSign(scroll) : null;
        errorLabel = ExternalText("", lines: 3).InSpeechFont().Sized(38).Wide(820);
        emptyNotice = Column(Theme.Inner, Icon("tea-for-two", 280), Speech(emptyText).Sized(38).Wide(820));
        errorNotice = Column(Theme.Inner, Icon("mishap", 150), errorLabel);
        var retryButton = Button(LocalizationTerms.Clan.Retry, refresher.TryRefreshContent, ButtonLook.Secondary).High(92).Named("retry");
        notice = Column(Theme.Gap, emptyNotice, errorNotice, retryButton);
        spinnerWithoutRows = Spinner();
        spinnerOverRows = Spinner(size: 56).At(x: .5f, y: 0, dy: 10);  // 10 pixels below the middle of the upper edge
        return Part("list", this).Holding(list, pullSign, notice, spinnerWithoutRows, spinnerOverRows);
    }

    Component MakePullSign(ScrollBox list)
    {
        var sign = Layers(Icon("icon-retry", 46)).Size(68, 68).On(ButtonLook.Secondary.Outline, 34).At(.5f, 0, 0, 6);
        list.Object.Add(new RefreshRequestDetectorScrollViewFromTop(list, sign.Object.Add(new Block { Alpha = 0 })))
            .Setup(refresher.TryRefreshContent);
        return sign;
    }

    protected override void Started() => UpdateView();
    protected override void Frame() => UpdateView();

    void UpdateView()
    {
        var list = getItems();
        if (!ReferenceEquals(list, shownList))
        {
            shownList = list;
            showItems(list ?? []);
        }
        bool hasRows = shownList is { Count: > 0 };

        var error = refresher.Error;
        if (error != null && error != shownError)
        {
            shownError = error;
            errorLabel.Text = ClanErrorUtilities.ExtractErrorMessage(error);
        }

        spinnerOverRows.Object.Active = hasRows && refresher.IsRefreshing;
        spinnerWithoutRows.Object.Active = !hasRows && refresher.IsRefreshing;
        notice.Object.Active = !hasRows && !refresher.IsRefreshing;
        // These two are parts of the notice, and only visible together with it.
        emptyNotice.Object.Active = error == null;
        errorNotice.Object.Active = error != null;
    }
}

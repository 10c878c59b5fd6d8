using Wemble.Meta;

namespace Wemble.Events;

static class DynamicLetterSetup
{
    const FeaturesType Me = FeaturesType.DynamicLetter;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<DynamicLetterPopup>(DynamicLetterPopup.Path);
        run.Get<MapSockets>().CornerIcons.Add(Me, () => Icon(DynamicLetterContainer.Current));
    }

    static MapIcon Icon(DynamicLetterContainer post) => Parts.Part("letter", new MapIcon("map-letter", Open) { IsThere = () => post.IsWaiting, IsMarked = () => true });

    static void Open()
    {
        SponsorReports.LetterViewed(DynamicLetterContainer.Current.Event);
        MainContainer.PopupManager.ShowDialog<DynamicLetterPopup>(DynamicLetterPopup.Path);
    }
}

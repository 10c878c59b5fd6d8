using Wemble.Meta;

namespace Wemble.Events;

static class DynamicLetterSetup
{
    const FeaturesType ThisFeature = FeaturesType.DynamicLetter;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<DynamicLetterPopup>(DynamicLetterPopup.Path);
        run.Get<MapSockets>().CornerIcons.Add(ThisFeature, () => MakeIcon(DynamicLetterContainer.Current));
    }

    /// <summary>Makes the icon on the map that opens the sponsor's letter. Its object in the scene is named "letter".</summary>
    static MapIcon MakeIcon(DynamicLetterContainer letters) => Parts.Part(name: "letter", new MapIcon("map-letter", Open)
    {
        IsThere = () => letters.HasUnclaimedLetter,
        IsMarked = () => true,
    });

    static void Open()
    {
        SponsorReports.LetterViewed(DynamicLetterContainer.Current.Event);
        MainContainer.PopupManager.ShowDialog<DynamicLetterPopup>(DynamicLetterPopup.Path);
    }
}

namespace Wemble.Meta;

/// <summary>
/// What the parts of the map share, one property each; the map's scene fills the slots when it opens, and they are empty while
/// another scene is open.
/// </summary>
public static partial class MetaContainer
{
    public static MetaGameController? MetaGameController { get => Shared<Map>.Get<MetaGameController>(); set => Shared<Map>.Put(value); }
    public static MetaHudPanel? MetaHudPanel { get => Shared<Map>.Get<MetaHudPanel>(); set => Shared<Map>.Put(value); }
    public static StoryFlow? StoryFlow { get => Shared<Map>.Get<StoryFlow>(); set => Shared<Map>.Put(value); }
    public static MetaPopupWrapper? MetaPopupWrapper { get => Shared<Map>.Get<MetaPopupWrapper>(); set => Shared<Map>.Put(value); }

    public static MetaHudTutorialModel? MetaHudTutorialModel { get => Shared<Map>.Get<MetaHudTutorialModel>(); set => Shared<Map>.Put(value); }

    /// <summary>One for the whole run: some of it outlives a level.</summary>
    public static MetaStateModel MetaStateModel => Run.Current.Get<MetaStateModel>();
}

/// <summary>Tells this locator from the others.</summary>
sealed class Map;

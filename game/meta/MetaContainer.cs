namespace Wemble.Meta;

/// <summary>Holds the objects that the map's scene creates when it opens. They are null while another scene is open.</summary>
public static partial class MetaContainer
{
    public static MetaGameController? MetaGameController { get => Shared<Map>.Get<MetaGameController>(); set => Shared<Map>.Put(value); }
    public static MetaHudPanel? MetaHudPanel { get => Shared<Map>.Get<MetaHudPanel>(); set => Shared<Map>.Put(value); }
    public static StoryFlow? StoryFlow { get => Shared<Map>.Get<StoryFlow>(); set => Shared<Map>.Put(value); }
    public static MetaPopupWrapper? MetaPopupWrapper { get => Shared<Map>.Get<MetaPopupWrapper>(); set => Shared<Map>.Put(value); }

    public static MetaHudTutorialModel? MetaHudTutorialModel
    {
        get => Shared<Map>.Get<MetaHudTutorialModel>();
        set => Shared<Map>.Put(value);
    }

    /// <summary>This one belongs to the whole run, because some of its values are still needed after a level.</summary>
    public static MetaStateModel MetaStateModel => Run.Current.Get<MetaStateModel>();
}

/// <summary>
/// The type argument by which <see cref="Shared{TLocator}"/> tells this container's objects from those of other containers.
/// </summary>
sealed class Map;

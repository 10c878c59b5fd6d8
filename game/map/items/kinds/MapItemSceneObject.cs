namespace Wemble.Map;

/// <summary>An object for each state, of which one shows.</summary>
public class MapItemSceneObject(MapItemConfig config) : BaseMapItem(config)
{
    const double FallSeconds = .6;

    readonly ItemPiece?[] looks = new ItemPiece?[config.Looks.Count];
    SceneObjectAssetProvider? provider;
    int shown;

    protected ItemPiece? LookOf(int state) => looks.ElementAtOrDefault(state);

    protected virtual bool IsSeen(int look, int state) => look == state;

    public override void Init()
    {
        if (Config.provideAssetsFromDownloadable) provider = new(this);
        shown = GetCurrentState();
        Load(look => provider == null || IsSeen(look, shown));
        base.Init();
    }

    void Load(Func<int, bool> isWanted)
    {
        foreach (int look in Enumerable.Range(0, looks.Length).Where(look => looks[look] == null && Config.Looks[look] != "" && isWanted(look)))
            if (provider == null) Take(look);
            else provider.ProvideSceneObject(Config.Looks[look], () => Take(look));
    }

    void Take(int look)
    {
        looks[look] = Make(Config.Looks[look]);
        looks[look]!.Object.Active = IsSeen(look, shown);
    }

    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        shown = index;
        Load(look => IsSeen(look, index));
        for (int look = 0; look < looks.Length; look++) looks[look]?.Object.Active = IsSeen(look, index);
        AnimationFinished();
    }

    public override void SelectingProcessStarted()
    {
        base.SelectingProcessStarted();
        Load(_ => true);
    }

    public override void ResetState()
    {
        base.ResetState();
        if (provider == null) return;
        for (int look = 0; look < looks.Length; look++)
        {
            if (IsSeen(look, shown)) continue;
            looks[look]?.Object.Destroy();
            looks[look] = null;
        }
    }

    public override void Bounce() => LookOf(shown)?.Bounce();
    public override void SetStateForFirstTime(int index) => LookOf(index)?.Drop(FallSeconds);
}

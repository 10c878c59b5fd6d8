namespace Wemble.Map;

/// <summary>An object for each state, of which one shows.</summary>
public class MapItemSceneObject(MapItemConfig config) : BaseMapItem(config)
{
    const double FallSeconds = .6;

    readonly ItemPiece?[] looks = new ItemPiece?[config.Looks.Count];
    readonly HashSet<int> underWay = [];
    SceneObjectAssetProvider? provider;
    int shown;

    protected ItemPiece? LookOf(int state) => looks.ElementAtOrDefault(state);

    protected virtual bool IsSeen(int look, int state) => look == state;

    public override void Init()
    {
        if (Config.provideAssetsFromDownloadable) provider = new(this, Config.Looks, Make);
        shown = GetCurrentState();
        Load(look => provider == null || IsSeen(look, shown));
        base.Init();
    }

    void Load(Func<int, bool> isWanted)
    {
        int[] wanted = [.. Enumerable.Range(0, looks.Length).Where(look => looks[look] == null && Config.Looks[look] != "" && isWanted(look) && underWay.Add(look))];
        if (provider == null)
        {
            foreach (int look in wanted) Take(look, Make(Config.Looks[look]));
            return;
        }
        int[] others = [.. wanted.Where(look => look > 0)];
        if (wanted.Contains(0)) provider.ProvideDefault(visual => Take(0, visual));
        provider.Provide(visuals =>
        {
            foreach (var (look, visual) in others.Zip(visuals)) Take(look, visual);
        }, [.. others.Select(look => look - 1)]);
    }

    /// <summary>One that came empty is asked for again when it is next wanted.</summary>
    void Take(int look, SceneObject visual)
    {
        Take(look, visual.Find<AssetProfile>()?.Piece);
        if (looks[look] == null) visual.Destroy();
    }

    void Take(int look, ItemPiece? piece)
    {
        underWay.Remove(look);
        looks[look] = piece;
        piece?.Object.Active = IsSeen(look, shown);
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

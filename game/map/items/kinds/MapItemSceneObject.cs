namespace Wemble.Map;

/// <summary>An item that has a scene object for each look. Usually only the look of the current state is shown.</summary>
public class MapItemSceneObject(MapItemConfig config) : BaseMapItem(config)
{
    const double FallSeconds = .6;

    /// <summary>The objects of the looks. Null if a look isn't loaded.</summary>
    readonly ItemPiece?[] pieceByLook = new ItemPiece?[config.Looks.Count];
    readonly HashSet<int> loadingLooks = [];

    /// <summary>Loads the looks when they are needed. Null if all looks are created at the start.</summary>
    SceneObjectAssetProvider? provider;
    int shownState;

    protected ItemPiece? PieceOf(int look) => pieceByLook.ElementAtOrDefault(look);

    protected virtual bool IsShown(int look, int state) => look == state;

    public override void Init()
    {
        if (Config.provideAssetsFromDownloadable) provider = new(this, Config.Looks, MakePiece);
        shownState = GetCurrentState();
        LoadLooks(look => provider == null || IsShown(look, shownState));
        base.Init();
    }

    /// <summary>Loads the needed looks, except those that are loaded or loading already.</summary>
    void LoadLooks(Func<int, bool> isNeeded)
    {
        List<int> missingLooks = [];
        for (int look = 0; look < pieceByLook.Length; look++)
        {
            bool isLoadedOrLoading = pieceByLook[look] != null || loadingLooks.Contains(look);
            bool showsNothing = Config.Looks[look] == "";
            if (isLoadedOrLoading || showsNothing || !isNeeded(look)) continue;
            loadingLooks.Add(look);
            missingLooks.Add(look);
        }

        if (provider == null)  // the looks needn't be downloaded
        {
            foreach (int look in missingLooks) SetPiece(look, MakePiece(Config.Looks[look]));
            return;
        }

        // The provider loads look 0, the default look, with a method of its own. It counts the other looks from 0.
        const int defaultLook = 0;
        bool isDefaultMissing = missingLooks.Remove(defaultLook);
        if (isDefaultMissing) provider.ProvideDefault(loadedObject => OnLoaded(defaultLook, loadedObject));
        int[] providerIndexes = [.. missingLooks.Select(look => look - 1)];
        provider.Provide(loadedObjects =>
        {
            foreach (var (look, loadedObject) in missingLooks.Zip(loadedObjects)) OnLoaded(look, loadedObject);
        }, providerIndexes);
    }

    void OnLoaded(int look, SceneObject loadedObject)
    {
        SetPiece(look, loadedObject.Find<AssetProfile>()?.Piece);

        // If loading has failed, the object is empty. The look is loaded again when it is needed the next time.
        if (pieceByLook[look] == null) loadedObject.Destroy();
    }

    void SetPiece(int look, ItemPiece? piece)
    {
        loadingLooks.Remove(look);
        pieceByLook[look] = piece;
        piece?.Object.Active = IsShown(look, shownState);
    }

    public override void UpdateSelectedItem(int state, bool playWithAnimation)
    {
        shownState = state;
        LoadLooks(look => IsShown(look, state));
        for (int look = 0; look < pieceByLook.Length; look++) pieceByLook[look]?.Object.Active = IsShown(look, state);
        AnimationFinished();  // without waiting for an animation
    }

    public override void SelectingProcessStarted()
    {
        base.SelectingProcessStarted();
        LoadLooks(_ => true);
    }

    public override void ResetState()
    {
        base.ResetState();
        if (provider == null) return;

        // Free the looks that the provider has loaded for the picker.
        for (int look = 0; look < pieceByLook.Length; look++)
        {
            if (IsShown(look, shownState)) continue;
            pieceByLook[look]?.Object.Destroy();
            pieceByLook[look] = null;
        }
    }

    public override void Bounce() => PieceOf(shownState)?.Bounce();
    public override void SetStateForFirstTime(int state) => PieceOf(state)?.Drop(FallSeconds);
}

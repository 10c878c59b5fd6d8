namespace Wemble.Host;

/// <summary>A scene that is being opened.</summary>
public sealed class SceneLoad
{
    /// <summary>The scene opens when this is completed.</summary>
    internal Task? Preparation;
    internal string Name = "";

    /// <summary>Whether the scenes that are open now stay open.</summary>
    internal bool OnTop;

    /// <summary>Rises to 0.9 while the scene waits, and is 1 when it is open.</summary>
    public double Progress { get; internal set; }
    public bool IsDone => Progress >= 1;

    /// <summary>The scene's top object. Null until it is open.</summary>
    public SceneObject? Root { get; internal set; }
}

/// <summary>
/// Opens and closes the run's scenes. A scene is a method that builds its objects, registered under a name. Callers may write a path with
/// folders; only its last part counts.
/// </summary>
public sealed class Scenes
{
    /// <summary>How <see cref="SceneLoad.Progress"/> rises while a scene waits. The splash shows it to the player.</summary>
    const double ProgressPerFrame = 0.3, ProgressBeforeOpening = 0.9;

    readonly Run run;
    readonly Dictionary<string, Action<SceneObject>> builders = [];

    /// <summary>The groups of pictures that each scene needs. A group is a folder of pictures.</summary>
    readonly Dictionary<string, string[]> pictureGroups = [];
    readonly List<SceneLoad> loads = [];

    /// <summary>The top objects of the open scenes, in the order of their opening.</summary>
    readonly List<SceneObject> openRoots = [];

    /// <summary>The parent of objects that stay when another scene is opened.</summary>
    readonly SceneObject kept;

    internal Scenes(Run run)
    {
        this.run = run;
        kept = new SceneObject("kept", run.Root);
    }

    /// <summary>
    /// The name of the main scene, without folders. A scene that is opened on top becomes the main one only by <see cref="SetActive"/>, or
    /// when the main one is closed.
    /// </summary>
    public string Active { get; private set; } = "";

    /// <param name="groups">
    /// The groups of pictures that the scene needs. They are read on other threads before the scene opens, so that its first frames aren't
    /// delayed. Pictures in their subfolders are read when they are first shown. All of them stay in memory while the scene is open.
    /// </param>
    public void Register(string path, Action<SceneObject> build, params string[] groups)
    {
        builders[NameOf(path)] = build;
        pictureGroups[NameOf(path)] = groups;
    }

    public bool Has(string path) => builders.ContainsKey(NameOf(path));
    public IEnumerable<string> Names => builders.Keys;
    public bool IsOpen(string path) => openRoots.Exists(o => o.Name == NameOf(path));
    public SceneObject? RootOf(string path) => openRoots.Find(o => o.Name == NameOf(path));

    /// <summary>
    /// Opens a scene in place of all open ones. This happens at the end of a frame, when <paramref name="preparation"/> is completed.
    /// </summary>
    public SceneLoad Open(string path, Task? preparation = null) => Queue(path, preparation, onTop: false);

    /// <summary>Opens a scene in addition to the open ones.</summary>
    public SceneLoad OpenOnTop(string path, Task? preparation = null) => Queue(path, preparation, onTop: true);

    SceneLoad Queue(string path, Task? preparation, bool onTop)
    {
        string name = NameOf(path);
        if (!builders.ContainsKey(name)) throw new ArgumentException($"There is no scene '{name}'. Register it first.");
        var load = new SceneLoad { Name = name, Preparation = PreloadPictures(name, preparation), OnTop = onTop };
        loads.Add(load);
        return load;
    }

    /// <summary>Starts to read the scene's pictures. Runs without a window skip this, because nobody sees the pictures.</summary>
    /// <returns>A task that ends when both the pictures and the preparation are ready.</returns>
    Task? PreloadPictures(string name, Task? preparation)
    {
        if (!run.Setup.RealTime || pictureGroups[name].Length == 0) return preparation;
        var reading = run.Get<Pictures>().Preload(pictureGroups[name]);
        return preparation == null ? reading : Task.WhenAll(preparation, reading);
    }

    /// <summary>
    /// Called at the end of each frame. Opens the scenes that are prepared and whose progress bar is full. The bar always needs a few
    /// frames to fill.
    /// </summary>
    internal void OpenReadyScenes()
    {
        for (int i = 0; i < loads.Count; i++)
        {
            var load = loads[i];
            load.Progress = Math.Min(ProgressBeforeOpening, load.Progress + ProgressPerFrame);
            bool isPrepared = load.Preparation == null || load.Preparation.IsCompleted;
            bool isBarFull = load.Progress >= ProgressBeforeOpening;
            if (!isPrepared || !isBarFull) continue;
            loads.RemoveAt(i);
            i--;
            OpenNow(load);
        }
    }

    void OpenNow(SceneLoad load)
    {
        if (load.Preparation is { IsFaulted: true, Exception: { } error }) run.Report(error, $"what scene '{load.Name}' waited for");
        if (!load.OnTop)
        {
            foreach (var root in openRoots) root.DestroyNow();
            openRoots.Clear();
        }
        load.Root = run.Root.Make(load.Name, root =>
        {
            openRoots.Add(root);
            if (!load.OnTop) SetActive(load.Name);
            var buildScene = builders[load.Name];
            buildScene(root);
        });
        load.Progress = 1;
    }

    public void Close(string path)
    {
        if (RootOf(path) is not { } root) return;
        openRoots.Remove(root);
        root.Destroy();
        if (Active == root.Name) SetActive(openRoots.Count > 0 ? openRoots[^1].Name : "");
    }

    public void SetActive(string path) => Active = NameOf(path);

    /// <summary>Keeps an object when another scene is opened.</summary>
    public void KeepAcrossScenes(SceneObject o) => o.PutUnder(kept);

    /// <summary>Whether a scene that is open or being opened has registered this group of pictures, or one above it.</summary>
    internal bool Needs(string group)
    {
        foreach (var root in openRoots)
            if (Includes(pictureGroups[root.Name], group)) return true;
        foreach (var load in loads)
            if (Includes(pictureGroups[load.Name], group)) return true;
        return false;
    }

    static bool Includes(string[] registeredGroups, string group)
    {
        foreach (string registered in registeredGroups)
        {
            if (!group.StartsWith(registered, StringComparison.Ordinal)) continue;
            // "map/town" lies below "map", but "mapping" doesn't.
            if (group.Length == registered.Length || group[registered.Length] == '/') return true;
        }
        return false;
    }

    static string NameOf(string path) => path[(path.LastIndexOfAny(['/', '\\']) + 1)..];
}

/// <summary>
/// Makes objects such as dialogs by their path. A template is a method that builds the object, so each object is built anew, not copied.
/// </summary>
public sealed class Templates
{
    readonly Dictionary<string, Action<SceneObject>> builders = [];

    public void Register(string path, Action<SceneObject> build) => builders[WithSlashes(path)] = build;

    /// <summary>Registers an object that has only one component, such as a dialog.</summary>
    public void Register<T>(string path) where T : Component, new() => Register(path, o => o.Add(new T()));

    public bool Has(string path) => builders.ContainsKey(WithSlashes(path));
    public IEnumerable<string> Paths => builders.Keys;

    public SceneObject Make(string path, SceneObject parent)
    {
        if (!builders.TryGetValue(WithSlashes(path), out var build))
            throw new ArgumentException($"There is no template '{path}'. Register it where its folder sets itself up.");
        return parent.Make(path[(path.LastIndexOf('/') + 1)..], build);
    }

    /// <summary>Makes the object and returns this component of it.</summary>
    public T Make<T>(string path, SceneObject parent) where T : class
    {
        var made = Make(path, parent);
        return made.Find<T>() ?? throw new InvalidOperationException($"Template '{path}' has no {typeof(T).Name} at its top.");
    }

    static string WithSlashes(string path) => path.Replace('\\', '/');
}

namespace Wemble.Host;

/// <summary>A scene that is on its way. Progress climbs to 0.9 while it loads and is 1 once it stands.</summary>
public sealed class SceneLoad
{
    internal Task? Ahead;
    internal string Path = "";
    internal bool OnTop;
    public double Progress { get; internal set; }
    public bool IsDone => Progress >= 1;
    public SceneObject? Root { get; internal set; }

    /// <summary>While held, the scene does not come up, however ready it is.</summary>
    public bool Held { get; set; }
}

/// <summary>Scenes are builders under a path; a leading folder in the path does not matter.</summary>
public sealed class Scenes
{
    readonly Run run;
    readonly Dictionary<string, Action<SceneObject>> builders = [];
    readonly Dictionary<string, string[]> pictures = [];
    readonly List<SceneLoad> loads = [];
    readonly List<SceneObject> open = [];
    readonly SceneObject kept;

    internal Scenes(Run run)
    {
        this.run = run;
        kept = new SceneObject("kept", run.Root);
    }

    /// <summary>The name, without folder, of the scene that was opened last as the main one.</summary>
    public string Active { get; private set; } = "";
    public event Action<string, string> ActiveChanged = (_, _) => { };

    /// <param name="pictureGroups">Read on other threads before the scene stands, so that its first frames don't stumble. Those in folders below them are read when first shown, and stay too.</param>
    public void Register(string path, Action<SceneObject> build, params string[] pictureGroups)
    {
        builders[NameOf(path)] = build;
        pictures[NameOf(path)] = pictureGroups;
    }

    public bool Has(string path) => builders.ContainsKey(NameOf(path));
    public IEnumerable<string> Names => builders.Keys;
    public bool IsOpen(string path) => open.Exists(o => o.Name == NameOf(path));
    public SceneObject? RootOf(string path) => open.Find(o => o.Name == NameOf(path));

    /// <summary>Closes every open scene and opens this one, at the end of a frame, when <paramref name="ahead"/> is done.</summary>
    public SceneLoad Open(string path, Task? ahead = null) => Queue(path, ahead, onTop: false);
    public SceneLoad OpenOnTop(string path, Task? ahead = null) => Queue(path, ahead, onTop: true);

    SceneLoad Queue(string path, Task? ahead, bool onTop)
    {
        string name = NameOf(path);
        if (!builders.ContainsKey(name)) throw new ArgumentException($"There is no scene '{name}'. Register it first.");
        var load = new SceneLoad { Path = name, Ahead = ReadPictures(name, ahead), OnTop = onTop };
        loads.Add(load);
        return load;
    }

    /// <summary>Whether an open scene, or one on its way, has registered this group of pictures, or the folder that it lies in.</summary>
    internal bool Needs(string pictureGroup)
    {
        foreach (var root in open)
            if (Has(pictures[root.Name], pictureGroup)) return true;
        foreach (var load in loads)
            if (Has(pictures[load.Path], pictureGroup)) return true;
        return false;
    }

    static bool Has(string[] groups, string group)
    {
        foreach (string one in groups)
            if (group.StartsWith(one, StringComparison.Ordinal) && (group.Length == one.Length || group[one.Length] == '/')) return true;
        return false;
    }

    /// <summary>Without a window nobody would wait for pictures, nor see them.</summary>
    Task? ReadPictures(string name, Task? ahead)
    {
        if (!run.Setup.RealTime || pictures[name].Length == 0) return ahead;
        var read = run.Get<Pictures>().Preload(pictures[name]);
        return ahead == null ? read : Task.WhenAll(ahead, read);
    }

    public void Close(string path)
    {
        if (RootOf(path) is not { } root) return;
        open.Remove(root);
        root.Destroy();
        if (Active == root.Name) SetActive(open.Count > 0 ? open[^1].Name : "");
    }

    public void SetActive(string path)
    {
        string before = Active, name = NameOf(path);
        if (before == name) return;
        Active = name;
        ActiveChanged(before, name);
    }

    /// <summary>The object survives the loading of scenes.</summary>
    public void KeepAcrossScenes(SceneObject o) => o.PutUnder(kept);

    internal void StandReadyScenes()
    {
        for (int i = 0; i < loads.Count; i++)
        {
            var load = loads[i];
            load.Progress = Math.Min(0.9, load.Progress + 0.3);
            if (load.Held || load.Ahead is { IsCompleted: false } || load.Progress < 0.9) continue;
            loads.RemoveAt(i--);
            Stand(load);
        }
    }

    void Stand(SceneLoad load)
    {
        if (load.Ahead is { IsFaulted: true, Exception: { } error }) run.Report(error, $"what scene '{load.Path}' waited for");
        if (!load.OnTop)
        {
            foreach (var root in open) root.DestroyNow();
            open.Clear();
        }
        load.Root = run.Root.Make(load.Path, root =>
        {
            open.Add(root);
            if (!load.OnTop) SetActive(load.Path);
            builders[load.Path](root);
        });
        load.Progress = 1;
    }

    static string NameOf(string path) => path[(path.LastIndexOfAny(['/', '\\']) + 1)..];
}

/// <summary>Things to make by path. A template is a builder too, never a clone.</summary>
public sealed class Templates(Run run)
{
    readonly Dictionary<string, Action<SceneObject>> builders = [];

    public void Register(string path, Action<SceneObject> build) => builders[Clean(path)] = build;

    /// <summary>One that is a single component: a dialog, say.</summary>
    public void Register<T>(string path) where T : Component, new() => Register(path, o => o.Add(new T()));

    public bool Has(string path) => builders.ContainsKey(Clean(path));
    public IEnumerable<string> Paths => builders.Keys;

    public SceneObject Make(string path, SceneObject parent)
    {
        if (!builders.TryGetValue(Clean(path), out var build))
            throw new ArgumentException($"There is no template '{path}'. Register it where its folder sets itself up.");
        return parent.Make(path[(path.LastIndexOf('/') + 1)..], build);
    }

    public T Make<T>(string path, SceneObject parent) where T : class
    {
        var made = Make(path, parent);
        return made.Find<T>() ?? throw new InvalidOperationException($"Template '{path}' has no {typeof(T).Name} at its top.");
    }

    static string Clean(string path) => path.Replace('\\', '/');
    public override string ToString() => $"{builders.Count} templates of {run.Scenes.Active}";
}

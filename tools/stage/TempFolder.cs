namespace Wemble.Stage;

/// <summary>A new, empty folder that goes with all that is in it. It stands wherever its path is asked for.</summary>
sealed class TempFolder : IDisposable
{
    readonly string path = Directory.CreateTempSubdirectory("wemble-").FullName;

    public static implicit operator string(TempFolder folder) => folder.path;

    public override string ToString() => path;

    public void Dispose() => Directory.Delete(path, recursive: true);
}

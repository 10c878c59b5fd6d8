namespace Wemble.Stage;

/// <summary>
/// A new, empty folder for temporary files. Disposing it deletes the folder with everything in it. It can be used wherever a path is
/// needed.
/// </summary>
sealed class TempFolder : IDisposable
{
    readonly string path = Directory.CreateTempSubdirectory("wemble-").FullName;

    public static implicit operator string(TempFolder folder) => folder.path;

    public override string ToString() => path;

    public void Dispose() => Directory.Delete(path, recursive: true);
}

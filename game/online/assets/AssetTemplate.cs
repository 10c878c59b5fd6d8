namespace Wemble.Online;

public enum LoadingStatus { LoadingFailed = 0, IsLoading = 1, LoadingCompleted = 2 }

/// <summary>An asset that is being loaded. Callers can look in each frame how far the load is.</summary>
public sealed class AssetTemplate<T> where T : class
{
    internal DownloadStatus Download { get; } = new();
    internal Task<T> Loading { get; set; } = null!;

    public bool IsLoaded => Loading.IsCompletedSuccessfully;
    public float LoadPercentage => IsLoaded ? 100 : Download.DownloadPercentage;

    public LoadingStatus LoadingStatus
    {
        get
        {
            if (IsLoaded) return LoadingStatus.LoadingCompleted;
            return Loading.IsCompleted ? LoadingStatus.LoadingFailed : LoadingStatus.IsLoading;
        }
    }

    public T Asset =>
        IsLoaded ? Loading.GetAwaiter().GetResult() : throw new InvalidOperationException("The asset is not there: ask IsLoaded first.");
}

public sealed class AssetNotFound() : Exception("This asset was not loaded by a key, or is unloaded already.");

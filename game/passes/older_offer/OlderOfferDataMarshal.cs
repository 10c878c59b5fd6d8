namespace Wemble.Passes;

/// <summary>
/// The player's progress with the three packs, as a part of the cloud save. It isn't registered with the cloud save, because
/// <see cref="Online.GardenDataMarshal"/> saves the same values. SAVE: don't rename, because stored data contains these names.
/// </summary>
public sealed class OlderOfferDataMarshal : IDataMarshal<OlderOfferDataMarshal>
{
    public List<KeyValuePair<string, int>> ProgressiveOfferGameData = [];

    public string GetKey() => "ProgressiveOfferDataMarshal";

    public Task<OlderOfferDataMarshal> BackupData()
    {
        ProgressiveOfferGameData = [.. Enum.GetValues<ProgressiveOffersName>()
            .Select(name => KeyValuePair.Create(ProgressiveOfferPrefData.KeyOf(name), ProgressiveOfferPrefData.GetCurrentStageOf(name)))];
        return Task.FromResult(this);
    }

    public Task RestoreData(OlderOfferDataMarshal data)
    {
        foreach (var (key, stage) in data.ProgressiveOfferGameData)
        {
            // Other keys could overwrite unrelated stored values.
            bool isStage = key.StartsWith(ProgressiveOfferPrefData.StageKey, StringComparison.Ordinal);
            if (isStage) Run.Current.Get<Prefs>().Set(key, stage);
        }
        return Task.CompletedTask;
    }
}

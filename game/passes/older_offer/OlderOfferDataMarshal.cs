namespace Wemble.Passes;

/// <summary>The stage as a part of a cloud save. It is not registered: the saves that exist have no such member. SAVE: the names.</summary>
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
            if (key.StartsWith(ProgressiveOfferPrefData.StageKey, StringComparison.Ordinal)) Run.Current.Get<Prefs>().Set(key, stage);
        return Task.CompletedTask;
    }
}

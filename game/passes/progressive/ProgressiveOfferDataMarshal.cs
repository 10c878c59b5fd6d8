namespace Wemble.Passes;

/// <summary>The progressive offer's part of a cloud save. SAVE: don't change the key or the member's name.</summary>
public sealed class ProgressiveOfferDataMarshal : IDataMarshal<ProgressiveOfferDataMarshal>
{
    public string PersistentData = "";

    public string GetKey() => "NewProgressiveOfferDataMarshal";

    public Task<ProgressiveOfferDataMarshal> BackupData()
    {
        PersistentData = Run.Current.Get<Prefs>().Text(ProgressiveOfferPersistentDataModel.PrefKey);
        return Task.FromResult(this);
    }

    public Task RestoreData(ProgressiveOfferDataMarshal data)
    {
        Run.Current.Get<Prefs>().Set(ProgressiveOfferPersistentDataModel.PrefKey, data.PersistentData);
        var offer = Run.Current.Get<ProgressiveOfferContainer>();
        offer.LoadPersistentDataFromPrefs();
        offer.UpdateClientActivationModel();
        return Task.CompletedTask;
    }
}

namespace Wemble.AdsAnalytics;

public sealed class AdiveryAdvertise(Run run, IAdiverySdk sdk) : PlacementAdvertise(run)
{
    readonly AdAccount account = AdAccount.At(AdvertiseServices.ADIVERY);

    public override void Initialize()
    {
        sdk.Configure(account.AppKey);
        sdk.Loaded += id => Tell(account.KindOf(id), $"Adv Loaded :{id}").Finish();
        sdk.Shown += id => Tell(account.KindOf(id), $"Adv Opened :{id}").Open();
        sdk.RewardedClosed += Closed;
        sdk.Error += Error;
    }

    public override bool IsVideoCached(VideoAdType type) => sdk.IsLoaded(account.IdOf(type));
    protected override void Load(VideoAdType type) => sdk.PrepareRewardedAd(account.IdOf(type));
    protected override void Show(VideoAdType type) => sdk.Show(account.IdOf(type));

    void Closed(string id, bool isEarned)
    {
        if (isEarned) Tell(account.KindOf(id), $"Adv Reward :{id}").Earn();
        else Tell(account.KindOf(id), $"Adv Closed With No Reward:{id}").Close();
    }

    void Error(string id, string reason)
    {
        var ad = Tell(account.KindOf(id), $"Adv Err :{reason}");
        if (reason.Contains("load failed", StringComparison.Ordinal)) return;
        ad.Fail(AdErrors.GetErrorType(reason));
        ad.Finish();
    }
}

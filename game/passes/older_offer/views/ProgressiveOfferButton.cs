using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>The parcel van's icon. It follows the dates of <see cref="ProgressiveOfferModel.Current"/>, and goes with the van's scene.</summary>
public static class ProgressiveOfferButton
{
    static ProgressiveOfferModel Model => ProgressiveOfferModel.Current;
    static DateTimeOffset Now => Run.Current.Clock.Now;

    /// <param name="isWanted">A further condition of who shows it.</param>
    public static MapIcon Make(string name, Func<bool>? isWanted = null) => Part(name, new MapIcon("map-offer-van", OnClick)
    {
        IsThere = () => Now < Model.endDate && ProgressiveOfferPrefData.CurrentStage < ProgressiveOfferPrefData.Finished && (isWanted?.Invoke() ?? true),
        IsWaiting = () => Now < Model.preActiveEndDate,
        Timer = TimeLeft,
    });

    internal static string TimeLeft() => TimeUtil.PresentTimeWithDayOrTime(Now < Model.endDate ? Model.endDate - Now : TimeSpan.Zero);

    static void OnClick()
    {
        if (Now < Model.preActiveEndDate) return;
        if (ProgressiveOfferPrefData.IsShownPreEventScenario)
        {
            ProgressiveOfferPopup.Open();
            return;
        }
        ProgressiveOfferPrefData.IsShownPreEventScenario = true;
        MetaContainer.MetaGameController!.RunScenarioTask(GardenPrize.Scene(Model.Scenes.TaskScenarios[0]), onFinished: ProgressiveOfferPopup.Open);
    }
}

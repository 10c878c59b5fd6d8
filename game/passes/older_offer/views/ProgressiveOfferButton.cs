using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>The map's icon that opens the three packs. It is shown until their sale ends, or until the player has got the van.</summary>
public static class ProgressiveOfferButton
{
    static ProgressiveOfferModel Model => ProgressiveOfferModel.Current;
    static DateTimeOffset Now => Run.Current.Clock.Now;
    static bool HasSaleBegun => Now >= Model.preActiveEndDate;

    /// <param name="isWanted">A further condition for showing the icon.</param>
    public static MapIcon Make(string name, Func<bool>? isWanted = null)
    {
        return Part(name, new MapIcon("map-offer-van", OnClick)
        {
            IsThere = IsThere,
            IsGreyed = () => !HasSaleBegun,
            UpperText = TimeLeft,
        });

        bool IsThere()
        {
            if (Now >= Model.endDate) return false;
            if (ProgressiveOfferPrefData.CurrentStage >= ProgressiveOfferPrefData.Finished) return false;
            return isWanted == null || isWanted();
        }
    }

    internal static string TimeLeft() => TimeUtil.PresentTimeWithDayOrTime(Now < Model.endDate ? Model.endDate - Now : TimeSpan.Zero);

    static void OnClick()
    {
        if (!HasSaleBegun) return;

        bool wasIntroductionShown = ProgressiveOfferPrefData.IsShownPreEventScenario;
        if (wasIntroductionShown)
        {
            ProgressiveOfferPopup.Open();
            return;
        }
        ProgressiveOfferPrefData.IsShownPreEventScenario = true;
        var introduction = GardenPrize.Scene(Model.Scenes.TaskScenarios[0]);
        MetaContainer.MetaGameController!.RunScenarioTask(introduction, onFinished: ProgressiveOfferPopup.Open);
    }
}

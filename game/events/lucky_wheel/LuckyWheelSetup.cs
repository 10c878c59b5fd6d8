using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Events;

static class LuckyWheelSetup
{
    const FeaturesType Me = FeaturesType.LuckyWheel;

    static LuckyWheelLogic Wheel => Run.Current.Get<LuckyWheelLogic>();

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<LuckyWheelPopup>(LuckyWheelPopup.Path);
        run.Get<MapSockets>().Built.Add(Me, _ => StartOnMap());
        run.Get<MapSockets>().OfferIcons.Add(Me, MakeIcon);
        run.Get<DebugSockets>().Options.Add(Me, new LuckyWheelOptions(run));
    }

    static void StartOnMap()
    {
        Wheel.Start();
        Run.Current.Get<LuckyWheelAssetProvider>().AskServer();
    }

    static MapIcon MakeIcon() => Part("wheel", new MapIcon(() => Wheel.IsRdyToSpin() ? "icon-wheel" : "icon-wheel-waiting", () => EventParts.Request(LuckyWheelPopup.Path))
    {
        IsThere = () => Wheel.IsActive(),
        IsMarked = () => Wheel.IsRdyToSpin() && Wheel.CostsNothing,
        Timer = () => Wheel.IsRdyToSpin() ? LocalizationTerms.Meta.Popup.LuckyWheel.Spin : TimeUtil.ConvertToTextFormat(Wheel.RemainedTime),
    });
}

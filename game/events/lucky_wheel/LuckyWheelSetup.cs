using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Events;

static class LuckyWheelSetup
{
    const FeaturesType ThisFeature = FeaturesType.LuckyWheel;

    static LuckyWheelLogic Wheel => Run.Current.Get<LuckyWheelLogic>();

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<LuckyWheelPopup>(LuckyWheelPopup.Path);
        run.Get<MapSockets>().Built.Add(ThisFeature, _ => StartOnMap());
        run.Get<MapSockets>().StartIcons.Add(ThisFeature, MakeIcon);
        run.Get<DebugSockets>().Options.Add(ThisFeature, new LuckyWheelOptions(run));
    }

    static void StartOnMap()
    {
        Wheel.Start();
        Run.Current.Get<LuckyWheelAssetProvider>().AskServer();
    }

    static MapIcon MakeIcon() => Part(name: "wheel", new MapIcon(IconPicture, () => EventParts.RequestDialog(LuckyWheelPopup.Path))
    {
        IsThere = () => Wheel.IsActive(),
        IsMarked = () => Wheel.IsRdyToSpin() && Wheel.IsNextSpinFree,
        UpperText = () => Wheel.IsRdyToSpin()
            ? LocalizationTerms.Meta.Popup.LuckyWheel.Spin : TimeUtil.ConvertToTextFormat(Wheel.RemainedTime),
    });

    static string IconPicture() => Wheel.IsRdyToSpin() ? "icon-wheel" : "icon-wheel-waiting";
}

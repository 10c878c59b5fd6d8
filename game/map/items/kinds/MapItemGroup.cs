using System.Numerics;

namespace Wemble.Map;

/// <summary>Several items that always have the same state. Only the group is paid for and saved, not its members.</summary>
public sealed class MapItemGroup(MapItemConfig config, List<BaseMapItem> members) : BaseMapItem(config)
{
    /// <summary>The middle of all members.</summary>
    public override Vector3 Place => members.Aggregate(Vector3.Zero, (sum, member) => sum + member.Place) / members.Count;

    public override void Init()
    {
        foreach (var member in members)
        {
            member.Config.SaveKeyName = Config.SaveKeyName;  // so the member loads the group's saved state
            member.Touch = Touch;
            member.Init();
        }
        base.Init();
    }

    public override void UpdateSelectedItem(int state, bool playWithAnimation) =>
        members.ForEach(member => member.UpdateSelectedItem(state, playWithAnimation));

    public override void SetStateForFirstTime(int state) => members.ForEach(member => member.SetStateForFirstTime(state));
    public override void Bounce() => members.ForEach(member => member.Bounce());
    public override void OnItemAnimationFinished(Action callback) => members.ForEach(member => member.OnItemAnimationFinished(callback));
    public override void SelectingProcessStarted() => members.ForEach(member => member.SelectingProcessStarted());
    public override void OnStateChanged() => members.ForEach(member => member.OnStateChanged());

    public override void ResetState()
    {
        members.ForEach(member => member.ResetState());
        LoadLastState();
    }
}

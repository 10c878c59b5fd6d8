using System.Numerics;

namespace Wemble.Map;

/// <summary>The stored state of an older character. SAVE: the key names must not change.</summary>
public sealed class CharacterPrefs(string name)
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    string ActiveKey => $"Char_Active_{name}";
    string AnimationKey => $"Char_Aniamtion_Name_{name}";
    string PositionKey => $"Char_Pos_{name}";
    string RotationKey => $"Char_Rotation_{name}";

    public bool HasActive => Prefs.Has(ActiveKey);
    public bool HasPosition => Prefs.Has(PositionKey);

    public bool IsActive { get => PlayerPrefHelper.GetBool(ActiveKey); set => PlayerPrefHelper.SetBool(ActiveKey, value); }
    public string Animation { get => Prefs.Text(AnimationKey); set => Prefs.Set(AnimationKey, value); }
    public Vector3 Position { get => PlayerPrefHelper.GetVector(PositionKey); set => PlayerPrefHelper.SetVector(PositionKey, value); }

    /// <summary>The direction as three angles, see <see cref="Facing"/>.</summary>
    public Vector3 Rotation { get => PlayerPrefHelper.GetVector(RotationKey); set => PlayerPrefHelper.SetVector(RotationKey, value); }
}

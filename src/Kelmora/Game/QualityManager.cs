using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora;

/// <summary>
/// Finds the picture quality that the machine can handle. It measures once, at the first start, and later goes on
/// adapting if the player wants that.
/// </summary>
public sealed partial class QualityManager : Singleton<QualityManager>
{
    private const string AutoKey = "QMAuto";
    private const string MeasuredKey = "QMMeasured";
    private const string LevelKey = "QMLevel";

    private const int HighLevel = 4;
    private const int LowLevel = 0;

    // The quality levels at which shader keywords and picture effects are switched.
    private const int LowKeyword = 1;
    private const int HighKeyword = 4;
    private const int EffectsAbove = 3;

    private static readonly float[] DetailBias = [0.5f, 0.7f, 1, 1.3f, 1.7f];

    /// <summary>The quality level for a machine that wasn't measured yet.</summary>
    public int StartQuality = 3;

    /// <summary>
    /// The first quality level without a graphics card. A frame takes half as long as on the level above.
    /// </summary>
    public int SoftwareQuality = 1;

    /// <summary>The lowest and the highest level that can be chosen automatically.</summary>
    public (int X, int Y) AutoQualityRange = (0, 3);

    /// <summary>Objects that are shown only on some quality levels.</summary>
    public QualityThreshold[] QualityConditions = [];

    /// <summary>The quality doesn't change automatically before this time, in unscaled seconds.</summary>
    [NotAuthored] public float NoChangeUntil;

    private float _localLodBias = 1;

    public readonly record struct QualityThreshold(int MinQuality, SceneObject Target, int MaxQuality = 10)
    {
        public bool Includes(int level) => level >= MinQuality && level <= MaxQuality;
    }

    public int CurrentQuality { get; private set; } = 3;
    public int MaxQuality { get; private set; }

    /// <summary>
    /// Sets the quality level, and whether it adapts automatically. Does nothing when the level stays the same.
    /// </summary>
    public void SetQuality(int newQuality, bool enableAuto)
    {
        if (newQuality == CurrentQuality)
            return;
        SetAutoEnabled(enableAuto);
        CurrentQuality = newQuality;
        if (Game.IsDebugMode)
            Log.Message($"Setting quality to {newQuality}");
        // The next start begins with this level.
        Preferences.SetInt(LevelKey, newQuality);
        ApplyQuality();
    }

    public void SetQualityHigh() => SetQuality(HighLevel, enableAuto: false);
    public void SetQualityLow() => SetQuality(LowLevel, enableAuto: false);
    public void SetQualityAuto() => SetAutoEnabled(true);

    /// <summary>Values above 1 keep distant things visible for longer, which the map needs.</summary>
    public void SetLodBias(float lodBias)
    {
        if (lodBias == _localLodBias)
            return;
        GraphicsQuality.DetailBias *= lodBias / _localLodBias;
        _localLodBias = lodBias;
    }

    public static void SetKeyword(string name, bool enable) => ShaderGlobals.SetKeyword(name, enable);

    protected override void OnFirstFrame()
    {
        MaxQuality = GraphicsQuality.LevelCount - 1;
        // Without a graphics card no level would measure as fast enough. The game starts with a low one, and leaves
        // the choice to the player.
        var isSoftware = GraphicsDevice.Current.IsSoftware;
        CurrentQuality = Math.Clamp(Preferences.GetInt(LevelKey, isSoftware ? SoftwareQuality : StartQuality), 0, MaxQuality);
        ApplyQuality();
        _timedFrames = Preferences.GetInt(AutoKey) == 1 ? 0 : SwitchedOff;
        if (Preferences.GetInt(MeasuredKey, 1) != 0 && !isSoftware)
            BeginMeasuring();
    }

    private void ApplyQuality()
    {
        var level = CurrentQuality;
        if (Game.IsDebugMode)
            Log.Message($"[QUALITY] Updating quality to {level}");
        GraphicsQuality.Level = level;
        GraphicsQuality.DetailBias = DetailBias[Math.Clamp(level, 0, DetailBias.Length - 1)] * _localLodBias;
        ShaderGlobals.MaxLevel = level * 100 + 200;
        SetKeyword("QUALITY_LOW", level <= LowKeyword);
        SetKeyword("QUALITY_HIGH", level >= HighKeyword);
        foreach (var condition in QualityConditions)
            condition.Target.Active = condition.Includes(level);
        if (CameraManager.FindMainCamera() is { } camera)
            camera.HasEffects = level > EffectsAbove;
    }
}

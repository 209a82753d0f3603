using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Units;

namespace Kelmora.Rendering;

/// <summary>
/// The opening of the game: a boat on dark water, with the hero crouching on its deck. It lasts until a mission ends it.
/// </summary>
public sealed class IntroCinematic : CinematicBase
{
    private const float BayLength = 60;
    private const float GlideLength = 5;
    private const float GlideSeconds = 3;
    private const float FadeSeconds = 2;

    // The time of day at which the game begins, so that the first base is lit at dusk.
    private const float Evening = 260;

    // The oars' sound has two strokes. FirstStroke is when the first of them begins, in seconds.
    private const float StrokeSeconds = 1.7f;
    private const float FirstStroke = 0.2f;

    // All in degrees: how far an oar swings to and fro, how far down it reaches at rest, and how far it dips and rises.
    private const float Swing = 24;
    private const float Reach = 15;
    private const float Dip = 8;

    /// <summary>The boat, which moves along Z, and starts again at the end of the bay.</summary>
    public Transform? Boat;

    /// <summary>The part that rocks the boat.</summary>
    public Transform? BoatRotator;

    public float BoatSpeed = 10;

    /// <summary>The place where the hero crouches.</summary>
    public Transform? PlayerPivot;

    /// <summary>The oar at the left side of the boat. It turns about its own origin.</summary>
    public Transform? LeftOar;

    /// <summary>The oar at the right side of the boat. It turns about its own origin.</summary>
    public Transform? RightOar;

    public AudioClipBundle? BoatSounds;

    private ESoldier? _soldier;
    private AudioManager.PlayInstance _boatSound;
    private Vector3 _initialCameraPos;
    private float _beginTime;

    public override bool GetIsComplete() => false;

    public override void RegisterAcitvation(bool enable)
    {
        Game.Instance?.Play?.World?.LOSManager?.RegisterDisabled(enable);
        base.RegisterAcitvation(enable);
        if (_soldier.IsAlive())
            _soldier.SceneObject.Destroy();
        _soldier = enable ? CopyHero() : null;
        // The squad has not landed yet, so its soldiers are hidden on the shore.
        foreach (var soldier in Game.Instance?.Play?.Squad?.Soldiers ?? [])
            if (soldier.Model.IsAlive())
                soldier.Model.SceneObject.Active = !enable;
        if (enable)
        {
            _beginTime = Clock.Time;
            Game.Instance?.Play?.World?.TimeOfDay?.SetTime(Evening);
        }
        FadeIn(enable).Forget();
    }

    /// <summary>The rotation of a boat on waves of several lengths.</summary>
    public static Quaternion ComputeRotationAt(float time, Vector3 axis, float intensity)
    {
        var a = MathF.Sin(6 * time + MathF.Sin(2 * time));
        var b = MathF.Sin(4 * time + MathF.Sin(1.5f * time));
        return Turn.About(Vector3.UnitX, (MathF.Sqrt(MathF.Abs(a)) - 0.5f) * -5 * intensity) * Turn.About(axis, b * intensity);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _initialCameraPos = Camera?.Transform.LocalPosition ?? default;
    }

    protected override void OnFrame()
    {
        if (Camera is not null)
        {
            var left = 1 - Scalar.Clamp01((Clock.Time - _beginTime) / GlideSeconds);
            Camera.Transform.LocalPosition = _initialCameraPos - new Vector3(0, 0, GlideLength * left * left);
        }
        if (Boat is not null)
            Boat.LocalPosition = Boat.LocalPosition with { Z = (Clock.Time - _beginTime) * BoatSpeed % BayLength };
        Row(LeftOar, -1);
        Row(RightOar, 1);
        if (BoatRotator is null || PlayerPivot is null)
            return;
        var (rotator, pivot) = (BoatRotator.LocalRotation, PlayerPivot.LocalRotation);
        BoatRotator.LocalRotation = Lean(rotator, ComputeRotationAt(Clock.Time, Vector3.UnitY, 1), 10);
        // The hero leans a moment later than the boat, and against it.
        var steady = pivot * rotator * Quaternion.Inverse(BoatRotator.LocalRotation);
        PlayerPivot.LocalRotation = Lean(steady, ComputeRotationAt(Clock.Time - 0.2f, Vector3.UnitZ, 2), 5);
    }

    /// <summary>Moves an oar back through the water, and forward again above it.</summary>
    private void Row(Transform? oar, int side)
    {
        var (down, ahead) = MathF.SinCos((Clock.Time - _beginTime - FirstStroke) / StrokeSeconds * MathF.Tau);
        oar?.LocalRotation = Turn.Euler(0, -side * Swing * ahead, -side * (Reach + Dip * down));
    }

    private static Quaternion Lean(Quaternion from, Quaternion to, float rate) => Quaternion.Lerp(from, to, Scalar.Clamp01(Clock.FrameTime * rate));

    private ESoldier? CopyHero()
    {
        if (PlayerPivot is null || Game.Instance is not { Play.Squad.Soldiers: [var hero, ..] })
            return null;
        var copy = Template.Instantiate(hero, PlayerPivot.SceneObject);
        copy.Initialise(hero);
        copy.Transform.ZeroLocal();
        copy.SetVisibility(true);
        // Otherwise the part of the hero below the water would shine through.
        copy.SceneObject.GetBelow<HiddenFigure>()?.Shade?.SceneObject.Active = false;
        copy.PlayAnimation("Crouch");
        return copy;
    }

    /// <summary>Fades in from black, with or without the HUD.</summary>
    private async ValueTask FadeIn(bool enable)
    {
        if (Game.Instance?.PlayUIRef is { } reference && await reference is { } hud && hud.IsAlive())
            hud.SetViewMode(enable ? UIPlay.ViewModes.Cinematic : UIPlay.ViewModes.Explore, false);
        _boatSound.FadeOut(1);
        if (enable)
            _boatSound = BoatSounds.Begin().RequireInstance().SetLooping(true).Play();
        if ((CinematicManager.Instance as CinematicManagerKv)?.Overlay is { } overlay && overlay.IsAlive())
            overlay.Create(Color.Black, 0, FadeSeconds, 0);
    }
}

using System.Runtime.InteropServices;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>
/// Icons that fly from the place where something was earned to the counter of the currency. Switched off while there are none.
/// </summary>
[FrameOrder(FrameOrders.Overlays)]
public sealed partial class ResourceZoomer : Component
{
    /// <summary>The look for currencies without one of their own.</summary>
    public ResourceZoomerType DefaultType = new();

    public ResourceZoomerType[] Types = [];
    public AnimationParameters Animation = new();

    private readonly List<Instance> _instances = [];
    private readonly List<ResourceTarget> _resourceTargets = [];
    private int _nonZeroLayerRef;
    private float _time0;

    /// <summary>Curves over the flight, from 0 to 1: how far an icon has come, and how far it strays from the line.</summary>
    public sealed class AnimationParameters
    {
        public Curve Linear = Curve.Line(0, 0, 1, 1);
        public Curve Spread = new(new(0, 0, 4), new(0.5f, 1), new(1, 0, -4));
    }

    /// <summary>The look and the sounds of flying icons.</summary>
    public sealed class ResourceZoomerType
    {
        public Currency? Currency;

        /// <summary>A model for icons that fly through the world.</summary>
        public SceneObject? Object;

        /// <summary>The picture of the icon; null for that of the currency.</summary>
        public Sprite? Sprite;

        public AudioClipBundle? SoundTickInitial;
        public AudioClipBundle? SoundTickIn;
        public AudioClipBundle? SoundTickOut;
        public AudioClipBundle? SoundTickFinal;

        internal InstancedMesh.ModelData? Model => field ??= InstancedMesh.BuildMeshData(Object);
    }

    public static float Clock => Engine.Clock.Time;

    /// <summary>
    /// Starts a flight. False when there is no place to fly to. The record is filled with the values that were chosen.
    /// </summary>
    public bool AddInstance(ref Instance burst)
    {
        burst.StartTime = burst.StartTime == 0 ? Clock : burst.StartTime;
        burst.Duration = burst.Duration == 0 ? 1 : burst.Duration;
        burst.Seed = burst.Seed == 0 ? BitConverter.SingleToInt32Bits(Clock) : burst.Seed;
        burst.Count = Math.Max(burst.Count, 1);
        burst.Type ??= GetTypeFor(burst);
        if (!burst.Source.IsValid)
            burst.Source = GetScreenTransformOffset(FindPointer());
        if (!burst.Destination.IsValid)
            burst.Destination = FindTarget(burst.Currency);
        if (!burst.Destination.IsValid && Game.Instance?.PlayUI is { } hud && GetResourceDisplay(hud, burst.Currency) is { } display)
            burst.Destination = display.Transform;
        if (!burst.Destination.IsValid)
            return false;
        if (burst.Layer == 0)
            burst.Layer = (burst.Destination.Transform ?? burst.Source.Transform)?.SceneObject.Layer ?? 0;
        if (burst.Layer != 0 && burst.Layer == UIPlay.Instance?.Canvas?.SceneObject.Layer)
            burst.UIImages = new Image?[burst.Count];
        if (burst.Spread < 0)
            burst.Spread *= -Vector3.Distance(burst.Source.Position, burst.Destination.Position);
        RegisterInstance(burst, true);
        _instances.Add(burst);
        Enabled = true;
        return true;
    }

    public ResourceZoomerType GetTypeFor(in Instance burst)
    {
        foreach (var type in Types)
            if (type.Currency is not null && ReferenceEquals(type.Currency, burst.Currency))
                return type;
        return DefaultType;
    }

    /// <summary>How many icons of a currency are still flying.</summary>
    public int GetCount(Currency currency)
    {
        var count = 0;
        foreach (ref readonly var burst in CollectionsMarshal.AsSpan(_instances))
            for (var i = 0; ReferenceEquals(burst.Currency, currency) && i < burst.Count; i++)
                if (GetTimings(burst, i).EndTime > Clock)
                    count++;
        return count;
    }

    protected override void OnAfterFrame()
    {
        var now = Clock;
        for (var i = 0; i < _instances.Count; i++)
        {
            Update(ref CollectionsMarshal.AsSpan(_instances)[i], now);
            if (now < _instances[i].StartTime + _instances[i].Duration)
                continue;
            var ended = _instances[i];
            _instances.RemoveAt(i--);
            RegisterInstance(ended, false);
        }
        _time0 = now;
        if (_instances.Count == 0)
            Enabled = false;
    }

    protected override void OnDestroy()
    {
        foreach (var burst in _instances)
            RegisterInstance(burst, false);
        _instances.Clear();
    }

    private void RegisterInstance(in Instance burst, bool enable)
    {
        if (burst.UIImages is { } images)
        {
            for (var i = 0; i < images.Length; i++)
                images[i] = enable ? AddImage(burst) : RemoveImage(images[i]);
            return;
        }
        if (burst.Layer == 0)
            return;
        // Models in front of the pages need a camera for that layer.
        var before = _nonZeroLayerRef;
        _nonZeroLayerRef += enable ? 1 : -1;
        if ((before == 0 || _nonZeroLayerRef == 0) && UIPlay.Instance is { } hud)
            hud.GetAbove<Gui.GUIRoot>()?.RegisterRequire3D(enable);
    }

    private static Image? AddImage(in Instance burst)
    {
        const float size = 60;
        if ((burst.Type?.Sprite ?? burst.Currency?.Normal.Icon) is not { } sprite || UIPlay.Instance is not { } hud)
            return null;
        var image = hud.SceneObject.AddRect<Image>("Flying");
        image.Sprite = sprite;
        image.Color = burst.Currency?.Normal.Color ?? Color.White;
        image.KeepsAspect = true;
        image.IsHitTarget = false;
        image.RectTransform.SizeDelta = new(size);
        image.Transform.LocalScale = default;
        return image;
    }

    private static Image? RemoveImage(Image? image)
    {
        if (image.IsAlive())
            image.SceneObject.Destroy();
        return null;
    }

    /// <summary>The place of the pointer in pixels; the middle of the screen while it is outside.</summary>
    private static Vector2 FindPointer()
    {
        var (pointer, screen) = (InputState.MousePosition, new Vector2(InputState.ScreenWidth, InputState.ScreenHeight));
        return (int)pointer.X > screen.X || (int)pointer.Y > screen.Y ? new(InputState.ScreenWidth / 2, InputState.ScreenHeight / 2) : pointer;
    }
}

namespace Kelmora.Input;

public partial class CameraManager
{
    /// <summary>A view in the stack.</summary>
    public readonly record struct CameraInstance
    {
        /// <summary>A depth that stands for the one of the provider.</summary>
        public const float InvalidDepth = 0.99999f;

        public CameraInstance(ICameraProvider camera, float depth = InvalidDepth)
        {
            Camera = camera;
            Depth = depth == InvalidDepth ? camera.Depth : depth;
            Activation = Deactivation = StateChange.Invalid;
        }

        public float Depth { get; init; }
        public ICameraProvider Camera { get; init; }

        /// <summary>When and how the view began to appear. Its transition is null when the view is settled.</summary>
        public StateChange Activation { get; init; }

        /// <summary>When and how the view began to disappear.</summary>
        public StateChange Deactivation { get; init; }

        public CameraInstance Activate(double time, CameraTransition? transition) => this with { Activation = new(time, transition) };
        public CameraInstance Deactivate(double time, CameraTransition? transition) => this with { Deactivation = new(time, transition) };

        public readonly record struct StateChange(double Time, CameraTransition? Transition)
        {
            public static StateChange Invalid => new(-1, null);
            public bool IsValid => Time >= 0;
        }
    }

    public sealed class CameraOrderByDepth : IComparer<CameraInstance>
    {
        public static readonly CameraOrderByDepth Default = new();

        public int Compare(CameraInstance a, CameraInstance b) => a.Depth.CompareTo(b.Depth);
    }
}

/*
 * Sinks, shrinks and hides the rubble once the slot is filled, and restores it when the slot is
 * empty. RegisterItem either starts the animation, in which SlotUpdateVisuals calls UpdateRubble
 * each frame until that returns true, or jumps straight to the end state. Poses are computed from
 * the time since binding and the cached rest poses, not from the previous frame.
 */
using Kelmora.Foundation;

namespace Kelmora.Bases;

// The rubble in an empty slot, which sinks away piece by piece when the slot is filled.
public partial class ESlotBuilding
{
    private const float PieceDelay = 0.01f;
    private const float SinkTime = 0.2f;
    private const float SinkDepth = 0.5f;
    private const float LeastScale = 0.2f;
    private const float GoneTime = 0.5f;
    /// <summary>
    /// Passed as the time since binding to skip the animation. With 30 pieces, the last is gone
    /// after 0.29 + 0.5 = 0.79 seconds.
    /// </summary>
    private const float LongAgo = 100;

    private SlotUpdateVisuals? _rubbleUpdate;
    private TransformInfo[]? _rubbleTForms;

    /// <summary>Moves the rubble in each frame until it is at rest.</summary>
    public sealed class SlotUpdateVisuals(ESlotBuilding slot) : IUpdatable, IDisposable
    {
        private Updatables.Reference _updateBinding;

        public void Require()
        {
            // A valid binding means that the animation is running, so repeated calls don't
            // register twice.
            if (!_updateBinding.IsValid && slot.Play is { } play)
                _updateBinding = play.OnUpdate.Register(0, this);
        }

        public void OnUpdate()
        {
            if (slot.UpdateRubble(slot.TimeSinceBound))
                Dispose();
        }

        public void Dispose() => _updateBinding.Dispose();
    }

    public override bool RegisterItem(MonoEntity item, bool enable)
    {
        // Must come first, because HasBoundItem below has to reflect the change.
        var isChanged = base.RegisterItem(item, enable);
        if (!Rubble.IsAlive())
            return isChanged;
        if (HasBoundItem && Rubble.SceneObject.Active && Play is { IsLoaded: true })
            RequireUpdate();
        else
            UpdateRubble(LongAgo);
        return isChanged;
    }

    /// <summary>Moves the rubble. True once all pieces are at rest.</summary>
    public bool UpdateRubble(float timeSinceBound)
    {
        var pieces = _rubbleTForms ??= GetPieces();
        if (pieces.Length == 0)
            return true;
        var settled = true;
        // GetPieces lists Rubble's children first, so indexes from this count on belong to
        // ConstructionRubble.
        var plain = Rubble?.ChildCount ?? 0;
        var isAvailable = GetIsAvailable();
        for (var i = 0; i < pieces.Length; i++)
        {
            var piece = pieces[i];
            if (!piece.Transform.IsAlive())
                continue;
            if (i >= plain && !isAvailable)
            {
                piece.Transform.SceneObject.Active = false;
                continue;
            }
            var time = timeSinceBound - PieceDelay * i;
            var isShown = !HasBoundItem || time < GoneTime;
            // Piece 20 starts at 0.2 seconds, is fully sunk at 0.4 and hidden at 0.7. The clamp
            // keeps it at rest before its start.
            var sunk = HasBoundItem && isShown ? Scalar.Clamp01(time / SinkTime) : 0;
            piece.Transform.LocalPosition = piece.LocalPosition - Vector3.UnitY * Easing.PowerIn(0, SinkDepth, 2, sunk);
            piece.Transform.LocalScale = piece.LocalScale * Easing.PowerIn(1, LeastScale, 5, sunk);
            piece.Transform.SceneObject.Active = isShown;
            // An empty slot settles in one pass, a filled one only when its pieces are hidden.
            settled &= !HasBoundItem || !isShown;
        }
        if (Rubble.IsAlive())
            Rubble.SceneObject.Active = !(settled && HasBoundItem);
        if (ConstructionRubble.IsAlive())
            ConstructionRubble.SceneObject.Active = !settled || !HasBoundItem && isAvailable;
        return settled;
    }

    private void RequireUpdate() => (_rubbleUpdate ??= new SlotUpdateVisuals(this)).Require();

    /// <summary>
    /// Must run before any piece is moved, as the poses stored here serve as rest poses.
    /// </summary>
    private TransformInfo[] GetPieces()
    {
        var pieces = new List<TransformInfo>();
        foreach (var heap in (Transform?[])[Rubble, ConstructionRubble])
            for (var i = 0; i < heap?.ChildCount; i++)
                pieces.Add(new TransformInfo(heap[i]));
        return pieces.ToArray();
    }
}

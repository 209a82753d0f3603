/*
 * Creates each gesture when a pointer first needs it, and keeps it even after its last pointer has
 * gone.
 */
namespace Kelmora.Input;

/// <summary>Combines pointers into gestures: one for all fingers together, and one for the mouse.</summary>
public abstract class UXDispatcher : Component, IPointerEvents
{
    /// <summary>
    /// Ordered by first use, so an index doesn't tell touch from mouse.
    /// </summary>
    private readonly List<Performance> _performances = [];
    private Performance? _touchPerformance;
    private Performance? _mousePerformance;

    public IReadOnlyList<Performance> Performances => _performances;

    public Performance RequirePerformance(Pointer pointer) => pointer.IsMouse ? Require(ref _mousePerformance) : Require(ref _touchPerformance);

    public void RegisterPointer(Pointer pointer, bool enable) => RequirePerformance(pointer).Register(pointer, enable);

    /// <summary>
    /// The field comes by reference, so that a new gesture is stored there too and the next call
    /// finds it.
    /// </summary>
    private Performance Require([NotNull] ref Performance? performance)
    {
        if (performance is null)
            _performances.Add(performance = new Performance());
        return performance;
    }
}

using Kelmora.Units;

namespace Kelmora;

/// <summary>A hit: the damage, where it happens, how hard it pushes, and its source.</summary>
/// <param name="Position">Where the hit happens. The damage number appears there.</param>
/// <param name="Force">The direction and strength with which the target is pushed.</param>
public record struct DamageEvent(int Damage, Vector3 Position, Vector3 Force, GenericTarget Source);

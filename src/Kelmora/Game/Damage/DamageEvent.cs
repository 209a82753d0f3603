using Kelmora.Units;

namespace Kelmora;

/// <summary>Something is hurt, somewhere, by somebody.</summary>
/// <param name="Position">Where it happens, and where the number floats up.</param>
/// <param name="Force">The direction and strength of the push.</param>
public record struct DamageEvent(int Damage, Vector3 Position, Vector3 Force, GenericTarget Source);

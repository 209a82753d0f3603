namespace Kelmora.Units;

/// <summary>Where people gather; each gets a place to stand.</summary>
public interface INPCContainer
{
    void RegisterNPC(MonoEntity npc, bool enable);
    (Vector3 Position, Quaternion Rotation) GetNPCGoal(MonoEntity npc);
}

namespace Kelmora.Units;

/// <summary>A group of people that gives each a place to stand.</summary>
public interface INPCContainer
{
    void RegisterNPC(MonoEntity npc, bool enable);
    (Vector3 Position, Quaternion Rotation) GetNPCGoal(MonoEntity npc);
}

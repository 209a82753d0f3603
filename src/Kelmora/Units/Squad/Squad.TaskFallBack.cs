namespace Kelmora.Units;

public partial class Squad
{
    /// <summary>Away from what hurt them. Nobody has sent them there: whoever calls them to their mission turns them round.</summary>
    public sealed class TaskFallBack(Vector3 location) : TaskMove(location);
}

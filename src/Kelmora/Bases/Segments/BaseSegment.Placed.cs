using Kelmora.Foundation;

namespace Kelmora.Bases;

public sealed partial class BaseSegment
{
    private void SerializePlaced(JBScope scope)
    {
        if (!scope.IsWriting)
            return;
        using var end = scope.CreateScope(null);
    }
}

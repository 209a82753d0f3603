namespace Kelmora.Engine.Graphics;

/// <summary>The passes that run in every frame.</summary>
public static class RenderPasses
{
    // Replaced by a new array at each change, so that passes can be added and removed while they run.
    private static RenderPass[] _live = [];

    /// <summary>Adds a pass. Disposing the result removes it.</summary>
    public static IDisposable Add(RenderPass pass)
    {
        var at = _live.Length;
        while (at > 0 && _live[at - 1].Order > pass.Order)
            at--;
        _live = [.. _live[..at], pass, .. _live[at..]];
        return new Registration(pass);
    }

    internal static bool NeedDepth(Camera camera)
    {
        foreach (var pass in _live)
            if (pass.NeedsDepth && pass.IsWantedBy(camera))
                return true;
        return false;
    }

    /// <summary>Runs the passes of a stage. Returns true when there were any.</summary>
    internal static bool Run(RenderStage stage, RenderCommands commands)
    {
        var any = false;
        var passes = _live;
        foreach (var pass in passes)
        {
            if (pass.Stage != stage || commands.Camera is { } camera && !pass.IsWantedBy(camera))
                continue;
            if (passes != _live && Array.IndexOf(_live, pass) < 0)
                continue;
            any = true;
            commands.Restore();
            try { pass.Execute(commands); }
            catch (Exception error) { Log.Exception(error); }
        }
        if (any)
            commands.Restore();
        return any;
    }

    private sealed class Registration(RenderPass pass) : IDisposable
    {
        public void Dispose() => _live = Array.FindAll(_live, other => other != pass);
    }
}

namespace Kelmora.Engine.Graphics;

/// <summary>The passes that take part in every frame.</summary>
public static class RenderPasses
{
    private static readonly List<RenderPass> Live = [];

    /// <summary>Adds a pass; disposing what this returns takes it out.</summary>
    public static IDisposable Add(RenderPass pass)
    {
        var at = Live.Count;
        while (at > 0 && Live[at - 1].Order > pass.Order)
            at--;
        Live.Insert(at, pass);
        return new Registration(pass);
    }

    internal static bool NeedDepth(Camera camera)
    {
        foreach (var pass in Live)
            if (pass.NeedsDepth && pass.IsWantedBy(camera))
                return true;
        return false;
    }

    /// <summary>True when any pass ran.</summary>
    internal static bool Run(RenderStage stage, RenderCommands commands)
    {
        var any = false;
        for (var i = 0; i < Live.Count; i++)
        {
            var pass = Live[i];
            if (pass.Stage != stage || commands.Camera is { } camera && !pass.IsWantedBy(camera))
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
        public void Dispose() => Live.Remove(pass);
    }
}

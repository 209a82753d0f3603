namespace Kelmora.Gui;

partial class GUIManager
{
    private static readonly RunValue<List<Component>> OpaqueUIs = new(static () => []);

    /// <summary>True while a part of the interface covers the whole screen.</summary>
    public static bool HasOpaqueUI => OpaqueUIs.Value.Count > 0;

    public static void NotifyOpaqueUI(Component ui, bool enabled)
    {
        if (!enabled)
            OpaqueUIs.Value.Remove(ui);
        else if (!OpaqueUIs.Value.Contains(ui))
            OpaqueUIs.Value.Add(ui);
    }
}

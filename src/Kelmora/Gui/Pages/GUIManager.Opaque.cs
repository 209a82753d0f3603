namespace Kelmora.Gui;

partial class GUIManager
{
    private static readonly RunValue<List<Component>> opaqueUIs = new(static () => []);

    /// <summary>Something covers the whole screen.</summary>
    public static bool HasOpaqueUI => opaqueUIs.Value.Count > 0;

    public static void NotifyOpaqueUI(Component ui, bool enabled)
    {
        if (!enabled)
            opaqueUIs.Value.Remove(ui);
        else if (!opaqueUIs.Value.Contains(ui))
            opaqueUIs.Value.Add(ui);
    }
}

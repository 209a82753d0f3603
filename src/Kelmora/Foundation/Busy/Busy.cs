namespace Kelmora.Foundation;

/// <summary>
/// Registers a running presentation, such as a dialogue or a message, so that less important ones wait. The owner
/// disposes it when the presentation ends, at the latest when the owner is destroyed.
/// </summary>
public struct Busy : IDisposable
{
    public const int Id_Wait = 2;
    public const int Id_Achievement = 10;
    public const int Id_PreConversation = 20;
    public const int Id_PlotBuySign = 24;
    public const int Id_PlotInfoSign = 25;
    public const int Id_PlotBuild = 26;
    public const int Id_Conversation = 30;
    public const int Id_PropExclamation = 50;
    public const int Id_MapCoordinator = 55;
    public const int Id_PropFlag = 58;
    public const int Id_AchievementBegin = 60;
    public const int Id_DialogBox = 70;
    public const int Id_Zoomer = 80;
    public const int Id_Endgame = 100;
    public const int Id_Sequence = 200;

    public Busy(int id) : this(id, BusyChannel.Default)
    {
    }

    public Busy(int id, BusyChannel channel)
    {
        BusyId = id;
        Channel = channel;
        channel.Register(id, true);
    }

    public BusyChannel? Channel { get; }

    /// <summary>The importance of the presentation; 0 or less when it isn't registered.</summary>
    public int BusyId { get; private set; }

    public readonly bool IsValid => BusyId > 0;

    public void Dispose()
    {
        if (!IsValid)
            return;
        Channel?.Register(BusyId, false);
        BusyId = -1;
    }
}

using Kelmora.Engine.Interface;
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>
/// A minigame with falling lines. Each lane accepts one colour at its lower end. The player swaps the colours of the lanes as
/// those of the lines change. A line with the wrong colour ends the game.
/// </summary>
public partial class UIHackMinigame : UIPageAnimated, IGUIRequire3D
{
    private const float ClosingDelay = 2;
    private const float SlideHeight = 300;

    private static readonly Easing.EOut<Easing.EPower> SlideUp = Easing.PowerOut(1);

    /// <summary>The text "Score".</summary>
    public DynamicText DynamicText = new();

    /// <summary>Called with the score at the end of each game.</summary>
    [NotAuthored] public Action<int>? OnResult;

    /// <summary>Called when the player leaves a game before its first line arrives.</summary>
    [NotAuthored] public Action? OnUnplayed;

    /// <summary>The area with the lanes.</summary>
    public RectTransform? TextArea;

    public BusyReference? Busy;
    public AudioClipBundle? SoundSwap;
    public AudioClipBundle? SoundAcceptBegin;
    public AudioClipBundle? SoundAcceptLoop;
    public Lane[] Lanes = [new(), new()];

    /// <summary>The colours of lines that don't count.</summary>
    public StateData[] InvalidStates = [new(new(1, 1, 1, 0.5f))];

    /// <summary>The colours of lines that count.</summary>
    public StateData[] States = [new(new(0, 0, 1)), new(new(1, 0, 0))];

    private TimedEvent<GameStates> _state;
    private AudioManager.PlayInstance _acceptSound;
    private Foundation.Busy _busy;
    private bool _isHolding;

    public enum GameStates
    {
        None = 0,
        Playing = 1,
        GameOver = 2,
    }

    public sealed class StateData(Color color)
    {
        public Color Color = color;
    }

    /// <summary>One column of lines.</summary>
    public sealed class Lane
    {
        /// <summary>The area of the lane. Lines are accepted at its lower edge.</summary>
        public RectTransform? RT;

        public Text[] TextPrefabs = [];
        public Text? SubmitText;
        public ParticleSystem? SubmitParticles;
        public Image? SubmitEdge;
        public Image? SubmitBG;

        /// <summary>The position where the first line begins.</summary>
        internal float StartPosition;

        internal readonly List<Item> TextItems = [];

        /// <summary>The colour of the line that is being accepted.</summary>
        internal TimedEvent<int> IsConsuming;
    }

    /// <param name="StateId">The index of the line's colour; -1 for a line that doesn't count.</param>
    internal readonly record struct Item(Text Text, float Height, int StateId);

    public GameStates State => _state.Value;
    public new float TimeSinceState => _state.TimeSinceEvent;
    public int Score { get; set; }

    public override void Activate()
    {
        base.Activate();
        BeginGame();
        Hold(true);
    }

    public override void Deactivate()
    {
        Hold(false);
        base.Deactivate();
        _acceptSound.Stop();
        if (State != GameStates.Playing)
            return;
        _state.Set(GameStates.None);
        if (_position < 0)
            OnUnplayed?.Invoke();
        else
            OnResult?.Invoke(Score);
    }

    public void BeginGame()
    {
        _state.Set(GameStates.Playing);
        _position = StartAt;
        _submitState = _baseState = 0;
        Score = 0;
        _flipPoints.Clear();
        foreach (var lane in Lanes)
        {
            foreach (var template in lane.TextPrefabs)
                template.SceneObject.Active = false;
            foreach (var item in lane.TextItems)
                if (item.Text.IsAlive())
                    item.Text.SceneObject.Destroy();
            lane.TextItems.Clear();
            lane.StartPosition = 0;
            lane.IsConsuming.Clear();
        }
        UpdateSubmitStates();
    }

    /// <summary>Called by the button "Swap".</summary>
    public void SwapSubmission()
    {
        _submitState = (_submitState + 1) % States.Length;
        _submitTime = Clock;
        UpdateSubmitStates();
        SoundSwap.PlayOrNull();
    }

    public void BeginGameOver()
    {
        _state.Set(GameStates.GameOver);
        DynamicText.SetDynamic("Score", $"Wrong line. Score: {Score}.");
        DynamicText.Push();
        OnResult?.Invoke(Score);
    }

    /// <summary>The index of the colour that a lane accepts now.</summary>
    public int GetLaneStateId(int lane) => (lane + _submitState) % States.Length;

    protected override void OnFrame()
    {
        if (!IsActive)
            return;
        if (State == GameStates.Playing)
        {
            var time = TimeSinceState;
            // The lines stand still for the first second, and then get faster and faster.
            var speed = 500 * Scalar.Clamp01((time - 1) / 4) + 1000 * Scalar.Clamp01((time - 10) / 50);
            DynamicText.SetDynamic("Score", Score, NumberFormat.Clicker);
            DynamicText.Push();
            DeltaPosition(speed * Engine.Clock.FrameTime);
        }
        if (TextArea is not null)
            TextArea.OffsetMin = TextArea.OffsetMin with { Y = State == GameStates.GameOver ? SlideHeight * SlideUp.Evaluate(TimeSinceState) : 0 };
        if (State == GameStates.GameOver && TimeSinceState > ClosingDelay)
            NavigateAway();
    }

    protected override void OnDestroy()
    {
        Hold(false);
        base.OnDestroy();
    }

    private Color GetState(int id) => id >= 0 ? States[id % States.Length].Color : InvalidStates[(-1 - id) % InvalidStates.Length].Color;

    /// <summary>While the game is open, holds back dialogues and notices, and silences the sounds of the land.</summary>
    private void Hold(bool enable)
    {
        if (enable == _isHolding)
            return;
        _isHolding = enable;
        if (enable && Busy is not null)
            _busy = Busy.CreateBusy();
        else
            _busy.Dispose();
        if (AudioManagerKv.Instance is { NoCameraSnapshot: { } silent } audio && audio.IsAlive())
            audio.RegisterSnapshotEnable(silent, enable);
    }
}

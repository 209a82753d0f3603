/*
 * Drives the box's animation from a single time, measured from _showTime, which Begin sets
 * together with _itemTick. Rows grow first, then the standard sum counts up, then the premium sum.
 * Nothing runs until the box is active and FillRows has created _items.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

// Shows the rows one after the other, and then counts up the sums.
public sealed partial class DLG_IdleIncome
{
    private const float FirstRow = 1;
    private const float RowInterval = 0.25f;
    private const float RowSeconds = 0.2f;
    private const float CountDelay = 0.5f;
    private const float RowHeight = 125;
    private const float LeastHeight = 500;

    private AudioManager.PlayInstance _tickInstance;
    private double _showTime;
    private int _itemTick;

    /// <summary>The amount to show while a sum counts up: fast at first, in whole amounts, and complete after 1 second.</summary>
    public static double EaseValue(double value, float time) =>
        time >= 1 ? value : time < 0 ? 0 : Math.Round(value * MathF.Log10(1 + 9 * time), MidpointRounding.ToEven);

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        if (!IsActive || _items is null)
            return;
        if (BtnDouble is not null)
        {
            var isReady = Game.Instance?.AdvertManager?.GetIsAdvertReady() == true;
            // The button stays visible during an advert, even if no further one is ready, but
            // can't be pressed then because CanGive is false.
            BtnDouble.SceneObject.Active = _isWatching || isReady;
            BtnDouble.Interactable = _stdIncome > 0 && CanGive && isReady;
            BtnDouble.Transform.LocalScale = new(ChoiceSize);
        }
        var time = (float)(Clock - _showTime) - FirstRow;
        ShowRows(_items, time);
        // With 4 rows, counting reaches 0 at time 1.5, after the last row is full at 0.95. The
        // premium sum starts one second later, when the standard sum is complete.
        var counting = time - RowInterval * _items.Count - CountDelay;
        DynamicText.SetDynamic("RStd", EaseValue(_stdIncome, counting), NumberFormat.Clicker);
        DynamicText.SetDynamic("RPrem", EaseValue(_premIncome, counting - 1), NumberFormat.Clicker);
        DynamicText.GetDynamic("RPrem").SetEnabledGO(_premIncome > 0);
        DynamicText.Push();
        if (counting is > 0 and < 1)
        {
            if (!_tickInstance.IsValid)
                _tickInstance = Sound_Tick.Begin().RequireInstance().SetLooping(true).Play();
        }
        else
            _tickInstance.Stop();
    }

    /// <summary>Lets the rows grow one after the other, and the box with them.</summary>
    private void ShowRows(List<DLG_IdleIncomeItem> rows, float time)
    {
        var sum = 0f;
        for (var i = 0; i < rows.Count; i++)
        {
            var scale = Easing.PowerInOut(0, 1, 2, Scalar.Clamp01((time - RowInterval * i) / RowSeconds));
            rows[i].Transform.LocalScale = new(scale);
            sum += scale;
        }
        // Passes the next whole number just as another row starts to grow, so each row sounds
        // once, at a pitch 0.1 higher than the row before.
        if (sum > _itemTick)
        {
            _itemTick++;
            Sound_ItemPopIn.Begin().SetPitch(0.8f + 0.1f * _itemTick).Play();
        }
        var margins = ItemTemplate?.Transform.Parent?.SceneObject.Get<LayoutGroup>()?.Padding.Vertical ?? 0;
        // The box starts partly open and grows by half a row per row until two are left, then by
        // whole rows. With 8 rows and no margins, sums of 0, 6 and 8 give 500 (the least height),
        // 750 and 1000.
        rectTransform.SetHeight(MathF.Max(MathF.Max(sum, (sum + rows.Count - 2) / 2) * RowHeight + margins, LeastHeight));
    }
}

/** Progress towards a level or an achievement. */
interface Props {
  label: string;
  max: number;
  value: number;
  height: number;
}

export function AchievementProgressBar({ label, max, value, height }: Props) {
  // A max of 0 or less counts as fully reached, which also avoids dividing by zero. A value of 30
  // with max 40 gives 0.75 and a 75% wide bar; 50 of 40 is capped at 100%.
  const share = max > 0 ? Math.min(value / max, 1) : 1;
  return (
    <div
      className="achievement-progress"
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={max}
      aria-valuenow={Math.min(value, max)}
      style={{ height }}
    >
      <div style={{ width: `${share * 100}%` }} />
    </div>
  );
}

# The house is cleaned for spring, and an old photograph falls from the guest book.

day 2 "Spring Cleaning" areas=3 stars=8
  reward 30 Coin=60
  reward 60 Rocket=1
  reward 100 Coin=150 Trowel=1

marks
  prints-view          2,3.2
  prints-toranj        1.7,2.8
  prints-agha          -.8,2.7
  prints-cat           2.7,-.7
  prints-splash        .65,4.2
  prints-splash-2      .65,5.2
  prints-nana          3.2,.6
  prints-nana-from     4.8,.4
  prints-view-2        -2.6,-2.6
  carpet-view          -4.1,.5
  carpet-toranj        -6,1.8
  carpet-nana          -3.7,-.9
  carpet-agha          -2.2,-4.4
  carpet-foam          -6.2,0
  carpet-hazelnut      -3.3,.9
  carpet-hazelnut-from -8,0
  carpet-foam-2        -4.6,.2
  carpet-view-2        -6.4,0
  carpet-restored      -8.8,0,.6
  carpet-ball          -4.8,.1,.3
  carpet-ball-2        -4.4,-.4,2.4
  carpet-ball-3        -3.7,-.9,1.8
  panes-pane-light     -1.5,-3.3
  panes-view           -2.6,-2.9
  panes-toranj         -3.4,-.7
  panes-nana           -1.2,-4.5
  panes-chips          -3.1,-3.6,.8
  panes-dust           -3.4,-3
  panes-dust-2         -3,-5.2
  roof-pots            -2.9,-1
  roof-screw           -1.6,-3
  roof-view            -2.7,-3
  roof-toranj          -4.2,.4
  roof-nana            -.9,-4.6
  roof-notes           -2.9,-1,.3
  roof-splash          -2.9,-1,.2
  roof-uncle           -1.2,-2.7
  roof-uncle-from      .7,-3.6
  roof-uncle-2         -3.4,-3.6,2.1
  roof-dust            -4,-4,2.2
  roof-chips           -4.4,-5,2.4
  roof-screw-from      -2.9,-1,2.6
  cellar-view          -1,-4.3
  cellar-toranj        -2.2,-4.4
  cellar-nana          -2.8,-1.3
  cellar-toranj-2      -1.5,-6.4
  cellar-dust          -1.4,-6.6
  cellar-held-vinegar  -1.5,-5.1,1.3
  roses-football       -2.4,-1.4
  roses-view           -3.8,-1.2
  roses-toranj         -4.6,.5
  roses-hazelnut       -2.9,-1.5
  roses-petals         -3.9,-1.9
  roses-earth          -5,-1.7
  roses-view-2         -3.6,-2
  roses-football-2     -3.8,-1.9,2
  roses-football-from  -2.9,-1.9,.2
  roses-football-3     -4.6,-1.9,.3
  photo-view           -2,-2.8
  photo-toranj         -3,-.8
  photo-agha           -1.2,-3.4
  photo-nana           -1.2,-5
  photo-view-2         -2.8,-2.4
  photo-toranj-2       -2.2,-4.4
  photo-notes          -7,-.6,1.2
  photo-notes-2        -3,-5.2,1.4

prop PaneLight rainbow-spot at=panes-pane-light ground size=1.8
prop Pots cooking-pots at=roof-pots size=1.3
prop Screw screw at=roof-screw size=1.7 pace=4 air
prop HeldVinegar seven-vinegar at=cellar-held-vinegar size=2.1 air
prop HeldBook guest-book at=cellar-held-vinegar size=2 air
prop Football ball at=roses-football size=1.3 pace=5 air

task 10010 "ردپای خیس" "Wet Footprints" start icon=wet-footprints
  dark "نُه روز مانده به نوروز" "Nine days to Nowruz" sudden time=2.2
    cut prints-view close
    put toranj prints-toranj face=left
    put agha-joon prints-agha face=right
    show Footprints
    put cat prints-cat face=left
  set Wheat stage-2
    puff glitter Wheat after=.4
    sound PLANTS_RUSTLING after=.4
    act toranj surprised after=.5
  turn toranj face=left
    puff splash prints-splash
    puff splash prints-splash-2 after=.5
    sound WATERING
    wait 1.2
  toranj "کی به گندم‌هام آب داده؟" "Who watered my wheat?" to=agha-joon
  agha-joon "شاید دیشب بارون اومده." "Perhaps it rained last night."
  toranj "فقط توی بشقاب؟ با چکمه؟" "Only on the plate? Wearing boots?" hears=surprised
  act agha-joon idle time=.6
  agha-joon happy "بارونِ این روزها خیلی دقیق شده!" "Rain is very precise these days!"
  walk nana-golab prints-nana from=prints-nana-from face=left
  nana-golab "کارآگاه‌بازی بسه! امروز خونه‌تکونیه." "Enough detective work! It's spring-cleaning day." to=toranj beside=agha-joon
  toranj happy "کل خونه؟ فقط یه کار کوچیکه!" "The whole house? Just one small job!"
  camera prints-view-2 5 time=2
    hide Mist.3 after=.8
    hide Footprints after=1.6
    sound DOOR_OPEN after=1.2
    wait 3.4

task 10011 "شستن فرش" "Wash the Carpet" stars=1 after=10010 icon=iso-carpet-foam
  camera carpet-view close time=1
    put toranj carpet-toranj face=right
    put nana-golab carpet-nana face=left
    put agha-joon carpet-agha face=left
  act toranj work time=2.2
    act nana-golab work time=2.2 after=.15
    sound SPRAYING
    puff foam Carpet after=.4
    hide Carpet after=.8
    show Foam after=.8
    puff foam carpet-foam after=1.3
  nana-golab "اون‌قدر بشور که گل‌های فرش بخندن!" "Scrub until the carpet's flowers smile!" to=toranj
  # He asks on his way, and is across before anybody can answer.
  walk hazelnut carpet-hazelnut from=carpet-hazelnut-from face=left as=happy through
    sound FALL_IN_WATER after=.4
    puff foam carpet-foam after=.7
    puff foam carpet-foam-2 after=1.4
    act toranj surprised after=.7
    act nana-golab surprised after=.85
  hazelnut happy "سُر بخورم؟ سُر بخورم؟ …سُر خوردم!" "Can I slide? Can I slide? …I slid!" to=toranj
  toranj "تو دیگه کی هستی؟" "And who might you be?"
  hazelnut "فندق، همسایه! توپم توی کف‌هاست." "Hazelnut, next door! My ball's in the foam."
  # The foam hands it back, by way of Nana's kerchief.
  walk Football carpet-ball-2 from=carpet-ball
    puff foam carpet-foam-2
    sound FALL_IN_WATER
  walk Football carpet-ball-3
  sound PING_PONG_BALL_HIT
    puff foam carpet-ball-3
    act nana-golab surprised
    act hazelnut surprised after=.1
    act toranj surprised after=.25
    wait 1.2
  nana-golab "هر کی سُر بخوره، سرِ فرش رو می‌گیره!" "Whoever slides on it helps to carry it!" hears=sad side=left
  camera carpet-view-2 near time=1
    puff foam Carpet
    hide Football
    hide Foam after=.4
    sound SPRAYING
  set Carpet restored
    puff restored carpet-restored after=.4
    sound DESIRE after=.4
    act toranj happy time=1.8 after=.5
    act nana-golab happy time=1.8 after=.65
    act hazelnut sad time=2 after=.6

task 10012 "پنجره‌های رنگی" "Coloured Windows" stars=1 after=10010 icon=iso-house-windows-rainbow
  camera panes-view near time=1
    put toranj panes-toranj face=right
    put nana-golab panes-nana face=left
  toranj "ننه، چرا روی پنجره‌ها تخته زدی؟" "Nana, why are the windows boarded up?" to=nana-golab
  nana-golab happy "تختهٔ خوبیه. گفتم لازم می‌شه!" "Good boards. I said they'd come in handy!"
  toranj "نور هم لازم می‌شه، ننه!" "So would daylight, Nana!"
  act toranj work time=2
    sound HAMMER_IMPACT
    puff crate-chips panes-chips after=.4
    puff dust panes-dust after=1
    puff dust panes-dust-2 after=1.1
    set House restored after=1.2
    act nana-golab surprised after=1.2
  nana-golab happy "حرف حساب! چه رنگی بذاریم؟" "Fair point! Which colours shall we take?"
  pick Windows
  show PaneLight
    puff glitter panes-pane-light
    sound DESIRE
    act toranj happy time=2 after=.2
    act nana-golab happy time=2 after=.35
  toranj happy "وای! آفتاب رنگی شد!" "Oh! Now the sunshine comes in colours!"
  hide PaneLight

task 10013 "سقف آوازخوان" "The Singing Roof" stars=2 after=10011 icon=Roof
  camera roof-view near time=1
    put toranj roof-toranj face=right
    put nana-golab roof-nana face=left
    show Pots
  sound WATERING
    puff notes roof-notes
    puff splash roof-splash after=.4
    puff splash roof-splash after=1.2
    wait 2
  toranj surprised "سقف داره توی قابلمه آواز می‌خونه!" "The roof is singing into the pots!" to=nana-golab
  walk uncle-pinwheel roof-uncle from=roof-uncle-from face=left
    show Ladder after=.6
  uncle-pinwheel happy "درستش می‌کنم! سه، دو، یک…" "I'll fix it! Three, two, one…" to=toranj beside=nana-golab
  walk uncle-pinwheel roof-uncle-2 face=left through
    hide Pots
  act uncle-pinwheel work time=2.4
    sound BUILDING
    puff dust roof-dust after=.5
    puff crate-chips roof-chips after=1.3
    act toranj fear time=2.4
  pick Roof
  walk uncle-pinwheel roof-uncle face=left through
    act toranj happy time=1.4
    act nana-golab happy time=1.4 after=.15
  walk Screw roof-pots from=roof-screw-from
  sound PING_PONG_BALL_HIT
    puff ring-sparkle roof-pots
    wait 1
    hide Ladder
  uncle-pinwheel "تموم! فقط یه پیچ اضافه اومد." "Done! Just one screw left over." to=toranj
  toranj "مطمئنی اضافه‌ست؟" "Are you sure it's left over?"
  nana-golab happy "بده به من. لازم می‌شه!" "Give it to me. It'll come in handy!" to=uncle-pinwheel
  act nana-golab happy time=1
    hide Screw
    puff puff roof-pots

task 10014 "ته انباری" "Down the Cellar" stars=1 after=10012 icon=seven-vinegar
  camera cellar-view close time=1
    put toranj cellar-toranj face=right
    put nana-golab cellar-nana face=right
  nana-golab "سرکه رو بیار. هفت‌سین لازمش داره!" "Fetch the serkeh! Our New Year table needs seven S-things." to=toranj
  act toranj work time=1.2
    sound DOOR_OPEN after=.4
    puff dust Cellar after=.6
    set Cellar restored after=.8
    puff restored Cellar after=.9
    act nana-golab happy time=1.6 after=.9
  walk toranj cellar-toranj-2 face=right through
  hide toranj
    sound METAL_RUSTLING
    puff dust cellar-dust after=.5
    act nana-golab surprised after=.4
  walk toranj cellar-toranj from=cellar-toranj-2 face=right through
  show HeldVinegar
    puff stars cellar-held-vinegar
    sound DESIRE
    act toranj victory time=1.8
  toranj happy "پیداش کردم! یه سین، شیش تا مونده." "Found it! Serkeh: vinegar with an S. Six to go."
  hide HeldVinegar
    show Seven.vinegar
  show HeldBook
    puff puff cellar-held-vinegar
    sound PLANTS_RUSTLING
    act toranj surprised
    wait 1.2
  toranj "این دفتر مهمون‌هاست؟ همه‌ش خالیه!" "Is this a guest book? It's all empty!"
  nana-golab happy "سی ساله. گفتم لازم می‌شه!" "For thirty years. I said it'd come in handy!"
  toranj happy "پس اولین مهمون اسمش رو بنویسه!" "Then let our first guest sign it!"
  hide HeldBook
    show GuestBook
  name player

task 10015 "باغچهٔ گل" "The Rose Bed" stars=2 halves after=10011 icon=RoseBed
  half
    camera roses-view close time=1
      put toranj roses-toranj face=right
      put hazelnut roses-hazelnut face=left
    act toranj work time=2
      act hazelnut work time=2 after=.15
      sound PLANTS_RUSTLING
      puff grass-cut RoseBed after=.4
      puff petals roses-petals after=1.1
    toranj surprised "فندق! علف‌ها رو بکَن، نه گل‌ها رو!" "Hazelnut! Pull the weeds, not the flowers!" to=hazelnut
    hazelnut "همه‌شون سبزن! چرا؟" "They're all green! Why?"
    act toranj work time=2
      act hazelnut work time=2 after=.15
      sound BIL_ZADAN
      puff earth roses-earth after=.4
      puff grass-cut RoseBed after=.8
      puff dust RoseBed after=1.2
      hide RoseBed after=1.4
      show Soil after=1.4
    act toranj happy time=1.8
      act hazelnut happy time=1.8 after=.15
      sound BIRD_CHIRPING
  half
    camera roses-view close time=1
      put toranj roses-toranj face=right
      put hazelnut roses-hazelnut face=left
    toranj "خاک آماده‌ست. چی بکاریم؟" "The soil is ready. What shall we plant?" to=hazelnut
    pick RoseBed
      hide Soil
    camera roses-view-2 5 time=2
      act toranj work time=2.4
      sound WATERING
      set Area.3 restored after=.8
      puff petals RoseBed after=.8
      wait 3
    camera roses-view close time=.8
      act hazelnut work time=1
    walk Football roses-football-2 from=roses-football-from
      sound PING_PONG_BALL_HIT
    walk Football roses-football-3
    puff petals RoseBed
      sound PLANTS_RUSTLING
      act toranj surprised
      act hazelnut happy time=1.6
    hazelnut happy "گُل! گُل! …توپم رفت توی گل‌ها." "Goal! Goal! …Right in the flowers." hears=sad
    hide Football
    point RoseBed "روی هر چی خودت انتخاب کردی، دستت رو نگه دار تا عوضش کنی." "You can change anything you've chosen: just hold it." key=Tutorial_Hold_To_Change arrow

task 10016 "عکس قدیمی" "The Old Photograph" stars=1 finish icon=guest-book
  camera photo-view close time=1
    put toranj photo-toranj face=right
    put agha-joon photo-agha face=left
    put nana-golab photo-nana face=left
    show Dusk
    sound DRINK_GLASS after=.6
  toranj happy "مهمون اول: $User! بعدی کیه؟" "Guest number one: $User! Who's next?" to=agha-joon
  agha-joon "من. با دو تا چای." "Me. With two teas."
  toranj "دومی برای کیه؟" "Who is the second one for?"
  act agha-joon sad time=1.2
  agha-joon "برای… احتیاط." "For… just in case."
  puff puff GuestBook
    sound PLANTS_RUSTLING
    act toranj surprised
  picture close-photo
    wait 2
  toranj "ننه، این کیه کنار آقاجون؟" "Nana, who's this beside Agha Joon?" to=nana-golab
  nana-golab "اون؟ اون… لکهٔ چاییه." "That? That's… a tea stain."
  toranj "لکهٔ چای که چکمه نمی‌پوشه!" "Tea stains don't wear boots!"
  toranj "پشتش نوشته: «دو دسته، یک آب.»" "On the back: “Two handles, one water.”"
  picture off
    act agha-joon sad time=1.6
    turn nana-golab face=right
  dark "نیمه‌شب" "Midnight" time=.8
    hide Dusk agha-joon nana-golab
    show Night
    cut photo-view-2 near
    put toranj photo-toranj-2 face=left
  # One voice whistles beyond the wall; another answers from the house, in its sleep.
  sound SONG_CLIP_2
    puff notes photo-notes
    puff notes photo-notes-2 after=2.2
    act toranj surprised after=1
    wait 3.8
  bubble toranj "…کی داره سوت می‌زنه؟" "…Who's that whistling?"
  dark stays time=.2
    hide Night

# A tea corner, and a second glass that somebody drinks.

day 3 "One More Glass" areas=4 stars=8
  reward 30 Rocket=1
  reward 60 InfiniteHeart=20
  reward 100 Coin=150 Bomb=1

marks
  pram-buggy         5.6,5.6
  pram-toranj        6,7.6
  pram-agha          6.7,4.6
  pram-view          4.8,5.8
  pram-teaglass      3,8.3
  pram-teaglass-from 1.5,8.6
  pram-buggy-2       4.2,6.9
  pram-buggy-from    2.7,7.6
  pram-toranj-2      5.9,6.7
  pram-cat           5.5,5.3
  pram-cat-from      6.6,5.8
  pram-cat-2         4.9,4.8,.45
  pram-cat-3         5.7,5.7
  thorns-view        6.2,4.2
  thorns-toranj      5.3,6
  thorns-hazelnut    6.1,4.6
  thorns-agha        8.2,3.6
  thorns-view-2      6.6,5.2
  seat-view          4.8,5
  seat-toranj        3.5,6
  seat-uncle         6,3.6
  seat-nana          7.8,3.9
  seat-agha          3.4,8
  seat-dust          4.8,4
  seat-screw         6,5
  seat-screw-from    6,5,2.6
  seat-cat           4.8,4.9,.5
  seat-view-2        4.6,4.6
  samovar-view       4.6,7
  samovar-toranj     3.4,9.2
  samovar-uncle      5.6,7
  samovar-teaglass   3,7.6
  samovar-agha       6.8,6.8
  samovar-sparkle    4.2,6.9,.7
  samovar-sparkle-2  4.2,6.9,.9
  samovar-notes      4.2,6.9,1.2
  samovar-notes-2    6.8,6.8,1.4
  samovar-glitter    4.2,6.9,.8
  bench-view         15.4,-2.2
  bench-toranj       15.3,-.4
  bench-driver       16.5,-4.2
  bench-view-2       4.6,2
  bench-toranj-2     3.2,2.6
  bench-driver-2     5.4,.4
  lamps-close        3,-1.9
  lamps-view         2.9,-1
  lamps-toranj       .7,2.6
  lamps-hazelnut     1.9,-1.3
  lamps-agha         2.4,.8
  lamps-uncle        4.1,-.5
  lamps-cat          1.4,3.6
  lamps-screw        5.2,-.4
  lamps-screw-from   3.4,-2.2,2.6
  lamps-nana         -.5,-3
  lamps-nana-from    -.6,-5
  lamps-sparkle      -2.9,2.9,1
  lamps-view-3       -1.8,2.8
  lamps-toranj-2     -.7,4
  lamps-hazelnut-2   -.6,2.3
  lamps-nana-2       -2.4,.4
  lamps-view-4       .4,.6
  lamps-stars        2.9,-2.9,1.8
  lamps-stars-2      -2.9,2.9,1.8
  lamps-notes        2.4,-.6,1.6
  tea-view           4.8,5.6
  tea-toranj         3.2,6
  tea-teaglass       3.3,8
  tea-hazelnut       5.8,7.2
  tea-uncle          6.2,4.4
  tea-agha           6.1,2.9
  tea-nana           8,3.9
  tea-cat            4.7,4.9,.45
  tea-held-sumac     3.2,6,2.5
  tea-view-2         -7.8,-1.2
  tea-agha-2         -7.4,-1.4
  tea-agha-from      -5.6,-.6
  tea-toranj-2       -7.6,.7
  tea-teaglass-2     -6.3,-.9
  tea-wall-prints    -7.9,-1.3

prop ShakySeat iso-divan-shaky at=Takht
prop Buggy pram at=pram-buggy pace=1.2
prop StraightLamp iso-lantern at=Lamps.1
prop HeldSumac seven-sumac at=tea-held-sumac size=1.7 air
prop EmptyGlass tea-glass-empty at=TeaGlass size=1.5
prop WallPrints wet-footprints at=tea-wall-prints ground size=1.2

task 10020 "خانم استکانی" "Mrs. Teaglass" start icon=pram
  dark "هشت روز مانده به نوروز" "Eight days to Nowruz" sudden time=2.2
    cut Wheat close
    hide Samovar Takht
    show Footprints ShakySeat
    put toranj pram-toranj face=right
    put agha-joon pram-agha face=left
    put nana-golab nana-home face=right
  camera pram-view close time=1.8
    hide Mist.4 after=.5
    sound BIRD_CHIRPING
  walk mrs-teaglass pram-teaglass from=pram-teaglass-from face=right
    walk Buggy pram-buggy-2 from=pram-buggy-from
    hide Footprints
    walk toranj pram-toranj-2 face=left
    sound METAL_RUSTLING
  toranj happy "کالسکه! نی‌نی دارین؟" "A pram! Is there a baby in it?" to=mrs-teaglass
  mrs-teaglass "سماوره. سی ساله بیرون نیومده." "A samovar. First outing in thirty years."
  together
    hide Buggy after=.4
    show Samovar after=.4
    puff dust Samovar
    sound METAL_RUSTLING
    act mrs-teaglass happy time=1.6
    act toranj surprised after=.4
  toranj happy "پس یه چای بریزین!" "Then do pour us some tea!"
  mrs-teaglass "هنوز دم نکشیده! تازه، چای تخت می‌خواد." "Not brewed yet! Besides, tea needs a seat."
  walk cat pram-cat from=pram-cat-from face=left
  put cat pram-cat-2 face=left through
    act cat sleep time=1
  sound BREAKING
    puff dust Takht
    puff crate-chips Takht
    hide ShakySeat
    show Takht
    put cat pram-cat-3 face=right
    act cat surprised
    act toranj surprised after=.15
    act mrs-teaglass surprised after=.3
  toranj surprised "تخت که تا الان وایساده بود!" "But it was standing a minute ago!" to=agha-joon
  agha-joon "واینساده بود. فقط عادت کرده بود." "It wasn't standing. It was just used to it."
  toranj happy "یه تخت نو؟ فقط یه کار کوچیکه!" "A new seat? Just one small job!"

task 10021 "بوته‌های لجباز" "Stubborn Thorns" stars=1 after=10020 icon=thorns
  camera thorns-view close time=1
    put toranj thorns-toranj face=right
    put hazelnut thorns-hazelnut face=right
    put agha-joon thorns-agha face=left
  act toranj walk time=2
    act hazelnut walk time=2 after=.15
    sound PLANTS_RUSTLING
    puff leaves Thorns.1 after=.5
    puff leaves Thorns.1 after=1.3
  hazelnut "ما می‌کِشیم… بوته هم می‌کِشه!" "We pull… and the bush pulls back!" to=toranj
  toranj surprised "یکی اون سرشه!" "Somebody's on the other end!"
  act toranj walk time=1.2
    act hazelnut walk time=1.2 after=.15
    sound PLANTS_RUSTLING
    puff leaves Thorns.1 after=.8
    puff leaves Thorns.2 after=.9
    hide Thorns after=1
    show Hedgehog after=1
  set Area.4 restored
    zoom mid time=1.6
    puff restored Thorns.1
    sound DESIRE
    act toranj surprised
    act hazelnut surprised after=.15
    wait 2.2
  camera thorns-view-2 insert time=.8
    puff ring-sparkle Hedgehog after=.6
    wait 1.3
  hazelnut "این بچهٔ بوته‌ست؟" "Is that a baby bush?" to=agha-joon
  agha-joon "مستأجره. اجاره هم می‌ده." "He's the tenant. He pays rent, too." side=left
  toranj "اجاره؟ چقدر؟" "Rent? How much?" to=agha-joon
  act agha-joon happy time=.7
  agha-joon happy "ماهی سه تا حلزون." "Three snails a month."

task 10022 "تخت چوبی" "The Tea Seat" stars=2 after=10021 icon=Takht
  camera seat-view close time=1
    put toranj seat-toranj face=right
    put uncle-pinwheel seat-uncle face=left
    put nana-golab seat-nana face=left
    put agha-joon seat-agha face=right
  uncle-pinwheel happy "سه، دو، یک… این دفعه بی‌اضافه!" "Three, two, one… and no leftovers this time!" to=nana-golab
  act uncle-pinwheel work time=2.6
    sound BUILDING
    puff dust Takht after=.4
    puff crate-chips Takht after=1
    puff dust seat-dust after=1.7
    act toranj fear time=2.6
  walk Screw seat-screw from=seat-screw-from
  sound PING_PONG_BALL_HIT
    puff ring-sparkle seat-screw
    wait 1
    act uncle-pinwheel surprised
  uncle-pinwheel sad "…یه پیچ اضافه اومد." "…One screw left over." to=nana-golab
  nana-golab happy "کی گفته اضافه‌ست؟ نمی‌دیش به من؟" "Who says it's left over? Shall I hold it?" side=left
  pick Takht
    hide Screw
  act toranj happy time=1.6
    act agha-joon happy time=1.6 after=.15
    act nana-golab happy time=1.6 after=.3
    sound CLAPPING
  put cat seat-cat face=left through
    camera seat-view-2 insert time=.6
    puff puff seat-cat
    sound CAT_MEOW
    act cat sleep time=1.6 then=sleep
    act toranj surprised after=.3
  toranj surprised "هنوز هیچ‌کی روش ننشسته!" "Nobody has even sat on it yet!" to=agha-joon
  agha-joon happy "چرا. صاحبش." "Somebody has. The owner."

task 10023 "سماور" "The Samovar" stars=1 after=10020 icon=Samovar
  camera samovar-view close time=1
    put toranj samovar-toranj face=right
    put uncle-pinwheel samovar-uncle face=left
    put mrs-teaglass samovar-teaglass face=right
    put agha-joon samovar-agha face=left
  act uncle-pinwheel work time=1.8
    sound HAMMER_IMPACT
    puff ring-sparkle samovar-sparkle after=.5
    puff ring-sparkle samovar-sparkle-2 after=1.2
  uncle-pinwheel "سه تا ضربه، دو تا، یکی… گوش کنین!" "Three taps, two taps, one… now listen!" to=toranj
  sound SONG_CLIP_1
    puff notes samovar-notes
    puff notes samovar-notes after=1.4
    act toranj happy time=2.4 after=.4
    act mrs-teaglass happy time=2.4 after=.55
  bubble agha-joon "هوم، هوم، هوووم…" "Hum, hum, hummm…"
    act agha-joon happy time=2
    puff notes samovar-notes-2
  toranj "چرا فقط صدای دوم رو می‌خونی، آقاجون؟" "Why only the second part, Agha Joon?" to=agha-joon
  agha-joon sad "صدای اول مالِ… بخار رفت تو چشمم." "The first belongs to… Steam in my eye."
  act agha-joon sad time=1.4
    turn agha-joon face=right
  pick Samovar
  act toranj happy time=1.8
    act mrs-teaglass happy time=1.8 after=.15
    act uncle-pinwheel happy time=1.8 after=.3
    sound DRINK_GLASS
    puff glitter samovar-glitter
  mrs-teaglass happy "چه برقی می‌زنه! نه، هنوز دم نکشیده!" "How it shines! And no, not brewed yet!" to=toranj

task 10024 "نیمکت" "The Bench" stars=1 after=10021 icon=Bench
  camera bench-view close time=1.2
    hide mr-notatall
    put toranj bench-toranj face=right
    set Taxi bench
    walk Taxi taxi-stand from=lane-end after=.5
    sound OLD_CAR_START
  act Taxi brake
    sound CLOSE_DOOR after=.4
    put mr-notatall bench-driver face=left after=.5
  mr-notatall happy "یه نیمکت! با تاکسی، روی سقف!" "One bench! By taxi, on the roof!" to=toranj
  toranj "چقدر می‌شه؟" "How much is it?"
  mr-notatall "قابلی نداره! …چهل تومن." "Not at all! …Forty." hears=surprised
  toranj surprised "من که سی تومن بودم!" "But I was only thirty!"
  mr-notatall happy "تو دو تا پا داری. نیمکت چهار تا!" "You have two legs. A bench has four!"
  camera bench-view-2 close time=1.4
    set Taxi plain after=1
    put toranj bench-toranj-2 face=right after=.9
    put mr-notatall bench-driver-2 face=left after=.9
  pick Bench
  act toranj happy time=2
    act mr-notatall happy time=2 after=.15
    sound BIRD_CHIRPING
  bubble mr-notatall "سایه‌ش مجانیه!" "The shade is free!"

task 10025 "چراغ‌های مؤدب" "The Polite Lamps" stars=2 halves after=10022 icon=Lamps
  half
    # The lamp first: hat off, nose to the ground.
    camera lamps-close insert time=1
      wait 1.8
      put toranj lamps-toranj face=right
      put hazelnut lamps-hazelnut face=left
      put agha-joon lamps-agha face=right
      put uncle-pinwheel lamps-uncle face=left
      put cat lamps-cat face=right
    hazelnut "چرا چراغ‌ها تعظیم می‌کنن؟" "Why are the lamps bowing?" to=agha-joon
    agha-joon happy "از ادبه! دارن سلام می‌کنن." "Good manners! They're saying hello." side=left
    uncle-pinwheel "بسه دیگه، آقایون! سه، دو، یک…" "That will do, gentlemen! Three, two, one…"
    act uncle-pinwheel work time=2
      camera lamps-view close time=.8
      sound CAR_REPAIR
      puff dust Lamps.1 after=1.2
      hide Lamps.1 after=1.5
      show StraightLamp after=1.5
      puff restored Lamps.1 after=1.5
    walk Screw lamps-screw from=lamps-screw-from
    sound PING_PONG_BALL_HIT
      puff ring-sparkle lamps-screw
      wait 1
      act uncle-pinwheel surprised
    walk nana-golab lamps-nana from=lamps-nana-from face=right
    nana-golab happy "این پیچ مال کیه؟ …مال من!" "Whose screw is this? …Mine!" to=uncle-pinwheel side=left
    hide Screw
      camera lamps-view-3 close time=1.4
      turn hazelnut face=left
      puff ring-sparkle lamps-sparkle after=1.1
      wait 1.8
    hazelnut "اون یکی هنوز تعظیم می‌کنه!" "The other one's still bowing!" to=agha-joon
    agha-joon "خجالتیه." "He's shy." side=left
  half
    camera lamps-view-3 close time=1
      put toranj lamps-toranj-2 face=right
      put hazelnut lamps-hazelnut-2 face=left
      put nana-golab lamps-nana-2 face=left
    toranj "خجالت نکش! سرت رو بالا بگیر!" "Don't be shy! Chin up!" to=hazelnut
    pick Lamps
      hide StraightLamp
    dark "غروب" "Dusk" time=.6
      show Dusk
      cut lamps-view-4 near
    sound ELECTRICITY
      puff stars lamps-stars
      puff stars lamps-stars-2 after=.4
      act toranj happy time=2
      act hazelnut happy time=2 after=.15
      act nana-golab happy time=2 after=.3
    sound ZURIDAR_PIANO
      puff notes lamps-notes
      puff notes lamps-notes after=1.6
      act hazelnut surprised after=3.4
      wait 4.6
    hazelnut surprised "نُت آخرش خورد زمین!" "The last note fell over!" to=nana-golab
    nana-golab "پیانوی کوچه‌ست. سی ساله همون‌جا می‌افته." "Our Lane Piano. It always trips there." side=left
    hide Dusk

task 10026 "چای عصر" "Afternoon Tea" stars=1 finish icon=seven-sumac
  camera tea-view close time=1
    put toranj tea-toranj face=right
    put mrs-teaglass tea-teaglass face=right
    put hazelnut tea-hazelnut face=right
    put uncle-pinwheel tea-uncle face=left
    put agha-joon tea-agha face=left
    put nana-golab tea-nana face=left
  hazelnut "دم کشید؟" "Is it ready?" to=mrs-teaglass
  mrs-teaglass "هنوز دم نکشیده!" "Not brewed yet!" side=left
  uncle-pinwheel "سه، دو، یک… حالا؟" "Three, two, one… now?"
  mrs-teaglass "هنوز دم نکشیده! …نه. هنوز دم نکشیده!" "Not brewed yet! …No. Still not brewed yet!" side=left
  put cat tea-cat face=left through
    wait .5
  bubble cat "میو؟" "Meow?"
    sound CAT_MEOW
  mrs-teaglass "هنوز! بیا، تا دم بکشه سماق بگیر." "Not yet! Here, have some sumac meanwhile." to=toranj
  show HeldSumac
    puff stars tea-held-sumac
    sound DESIRE
    act toranj victory time=1.8
  toranj happy "دو تا سین! پنج تا مونده." "Two S-things! Five to go."
  hide HeldSumac
    show Seven.sumac
  picture close-teapot
    sound DRINK_GLASS after=.6
    wait 2.8
  picture off
    show Dusk
    cut tea-view-2 close
    walk agha-joon tea-agha-2 from=tea-agha-from face=left
  show TeaGlass
    puff ring-sparkle TeaGlass
    sound DRINK_GLASS
    wait 1.2
  bubble agha-joon "سرد نشی‌ها…" "Now, don't go cold…"
  dark "سپیده" "Daybreak" time=.8
    hide Dusk agha-joon TeaGlass
    put toranj tea-toranj-2 face=right
    put mrs-teaglass tea-teaglass-2 face=left
    show EmptyGlass WallPrints
  sound BIRD_CHIRPING
    puff splash TeaGlass after=.4
    act toranj surprised after=.5
    act mrs-teaglass surprised after=.65
  toranj surprised "خالیه! دورش هم خیسه!" "Empty! And there's a wet ring!"
  mrs-teaglass surprised "ولی اون که هنوز دم نکشیده بود!" "But that one wasn't brewed yet!"
  dark stays time=.2
    hide EmptyGlass WallPrints
    show TeaGlass
    put agha-joon agha-home face=right
